/*
 * Shows the best players of an event and the player's own result, and reports to the server that
 * this was viewed. Open sends the report first, fills banner, colour and rows from cached data
 * while it is under way, and then waits until the dialog is gone. SetUsers hands each row, a
 * RankingUser, its entry by position. On leaving, BeforeLeaving waits for the report if it is
 * still running.
 */
namespace KITRA.Modal.Ranking;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;

/// <summary>The best players of an event that has ended, and the player's own result; shown once.</summary>
public sealed class ModalRanking : ClosableModal
{
    /// <summary>So many faces are loaded in the larger resolution; how large they are shown says RankingUser.xml.</summary>
    const int SharpFaces = 3;

    public List<RankingUser?> users = [];
    public required RawPicture imageEventBanner,
        imageEventIcon;
    public required Text textOwnResult;

    /// <summary>Decorations that take the event's colour.</summary>
    public List<Picture?> imageRankings = [];

    /// <summary>
    /// Stays null when Open had nothing to show; BeforeLeaving then has nothing to wait for.
    /// </summary>
    Base.Operation? viewPopup;

    /// <summary>Ends when the dialog is gone.</summary>
    public IEnumerator Open(ReleaseEvent.List? releaseEvent, Ranking? ranking)
    {
        // Leaves before the report is sent, so a ranking that could not be shown is not reported
        // as viewed.
        if (releaseEvent == null || ranking == null)
        {
            Node.Destroy();
            yield break;
        }
        // Kept and not yielded, so that the dialog fills without waiting for the server.
        viewPopup = CallViewPopup(releaseEvent.id);
        if (ResponseCache.GetMasterEvent(releaseEvent.id) is { } master)
        {
            LoadEventTex(master);
            Tint(master.text_period_color);
        }
        // Finds the item whose icon goes into each row. A missing entry makes the id 0, and a null
        // path makes RankingUser.Init leave the icon alone.
        var itemId = ResponseCache.MetaGetData?.GetMasterEventItem(releaseEvent.id)?.item_id ?? 0;
        SetUsers(ranking, ResponseCache.GetMasterItem(itemId)?.ItemIconPath);
        // A rank of 0 means no result of the player's own, and the text keeps its content.
        if (ranking.rank > 0)
            textOwnResult.Value = Localize.LocalizeManager.Format("MODAL_RANKING_OWN", ranking.rank, releaseEvent.hunt.point);
        yield return Wait.While(() => this.Exists());
    }

    static Base.Operation CallViewPopup(int eventId) => new RankingViewPopup { post_data = { event_id = eventId } }.Send(true);

    void LoadEventTex(MasterEvent.List master)
    {
        PictureRequest.Load($"EventBanner/{master.code}/{master.EventBanner_Logo_Path}", imageEventBanner);
        AppIconCreator.SetTexture(imageEventIcon, master.id, null);
    }

    void Tint(string htmlColor)
    {
        // A text that is no valid colour leaves the decorations as they are.
        if (Color.TryParse(htmlColor, out var color))
            foreach (var picture in imageRankings)
                SetColor(picture, color);
    }

    void SetUsers(Ranking ranking, string? itemIconPath)
    {
        // Takes the band that begins at rank 1; without one the list is empty and each row gets a
        // null entry.
        var players = ranking.list?.FirstOrDefault(band => band.rank_top == 1)?.ranking_list ?? [];
        // Rows and players share the index. An empty slot in users is skipped together with its
        // player, and rows beyond the last player get null.
        for (var i = 0; i < users.Count; i++)
            if (users[i] is { } row)
            {
                row.Init(players.ElementAtOrDefault(i), itemIconPath, i < SharpFaces);
                // The winner comes last.
                ListEntrance.Show(row.Node, 2 * (users.Count - 1 - i));
            }
    }

    // Tell the server, or home would open it again.
    protected override IEnumerator? BeforeLeaving()
    {
        // Matches both no report and a finished one, so the dialog waits just for a report still
        // running.
        if (viewPopup is not { IsDone: false })
            yield break;
        LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return viewPopup;
        }
        finally
        {
            LoadingManager.SetSimpleLoading(false);
        }
    }
}

/// <summary>One player of the ranking popup.</summary>
public sealed class RankingUser : UIBase
{
    public required Text textLv,
        textPlayerName,
        textItemNum,
        textRankNum;
    public required RawPicture imageItemIcon,
        imagePlayerIcon,
        imageFrame;
    public required Picture imageMedal;
    public required Node goIconDefault,
        goEffect;

    /// <summary>Without an entry the row stays empty.</summary>
    public void Init(Ranking.List.RankingList? entry, string? itemIconPath, bool bIconL)
    {
        // Comes before the check of the entry, so a row without a player still gets the item icon.
        if (itemIconPath != null)
            PictureRequest.Load(itemIconPath, imageItemIcon);
        if (entry == null)
            return;
        textLv.Value = string.Format(Localize.LocalizeManager.Get("BATTLE_RESULT_LV"), entry.lv);
        textPlayerName.Value = entry.name;
        textItemNum.Value = $"{entry.point:#,0}";
        textRankNum.Value = $"{entry.rank}";
        // Goes by the entry's rank and not by the row: a fourth row that shares rank 3 gets a
        // medal in place of its number, though its face is loaded small.
        var hasMedal = entry.rank is >= 1 and <= 3;
        Common.Card.CardMarks.Show(imageMedal, hasMedal ? Assets.Sprite($"widgets/medal-{entry.rank}") : null);
        textRankNum.Node.Active = !hasMedal;

        var iconSize = bIconL ? UserIconLoader.IconType.Large : UserIconLoader.IconType.Small;
        var frameSize = bIconL ? UserIconFrameLoader.IconType.Large : UserIconFrameLoader.IconType.Small;
        var hasEffect = ResponseCache.MetaGetData?.GetFrame(entry.frame_id) is { IsEffect: true };
        UserIconLoader.Load(iconSize, entry.icon_id, imagePlayerIcon, goIconDefault);
        // The effect is decided in the loader's callback, because it needs the frame's texture to
        // be set as well as a frame that has an effect.
        UserIconFrameLoader.Load(frameSize, entry.frame_id, imageFrame, null, () =>
            goEffect.Active = hasEffect && imageFrame.Texture != null
        );
    }
}
