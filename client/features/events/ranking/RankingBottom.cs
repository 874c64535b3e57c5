/*
 * Turns taps on arrows, band buttons and the friends box into a RankingChoice and passes it to
 * onChangeRank. The footer itself does not move on at that point: the owner fetches the list and
 * then calls SetPage, which stores the choice and redraws arrows, label and marks. Number 0 means
 * the player's own band and is resolved to a real one through BandNo. Init must run first, as it
 * supplies the event and the callback.
 */
namespace KITRA.SceneQuest.UI.Event.Ranking;

using KITRA.Network.Response;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>The ranking's footer: arrows to the neighbouring bands, and the chooser of bands and friends.</summary>
public sealed class RankingBottom : UIBase
{
    public required PageView page;
    public required Modal.Button toggleRankingButton;
    public required Node rankingWindow;
    public required Modal.Button windowBackdrop;
    public required Modal.Button buttonFriendRanking;
    public required Node goCheckBoxOn;
    public required RankButton rankingSelectButtonPrefab;

    readonly List<RankButton> buttons = [];
    EventData eventData = null!;
    Action<RankingChoice> onChangeRank = null!;

    /// <summary>Switching friends off returns to this band, not to one reached by the arrows.</summary>
    int lastSelectNo;

    /// <summary>What the list shows; it changes only once the server has answered.</summary>
    public RankingChoice Choice { get; private set; }

    ReleaseEvent.List.Ranking.List[] Bands => eventData.RankingList ?? [];

    public void Init(EventData data, Action<RankingChoice> onChange)
    {
        eventData = data;
        onChangeRank = onChange;
        // Without a part in the event there is no band of one's own, so the start is a real band
        // and button 0 below is made unusable.
        lastSelectNo = data.IsJoining ? 0 : new RankingChoice().BandNo(data);
        AddButton(0, data.IsJoining);
        foreach (var band in Bands)
            AddButton(band.no, true);
        toggleRankingButton.OnTap(() => rankingWindow.Active = true);
        windowBackdrop.OnTap(() => rankingWindow.Active = false);
        // Choosing band 3 and turning to 4 leaves lastSelectNo at 3, so switching friends on and
        // off again leads to band 3.
        buttonFriendRanking.OnTap(() => Choose(new(lastSelectNo, !Choice.IsFriend)));
        page.OnLeft = () => Turn(-1);
        page.OnRight = () => Turn(1);
        SetPage(new(lastSelectNo));
    }

    public void SetPage(RankingChoice choice)
    {
        // Set first, because SetRankingText and SetFriendButton read it.
        Choice = choice;
        // Friends have no neighbouring bands: -1 turns both arrows off. With five bands, index 4
        // leaves only the left arrow.
        var index = choice.IsFriend ? -1 : eventData.GetRankingIndex(choice.BandNo(eventData));
        page.SetLeftButton(index > 0);
        page.SetRightButton(index >= 0 && index < Bands.Length - 1);
        SetRankingText(choice.No);
        SetFriendButton();
        // Compares the chosen number, not the resolved band, so choice 0 marks the player's own
        // button and not that of the band it stands for.
        buttons.ForEach(button => button.chosenMark.Active = !choice.IsFriend && button.No == choice.No);
    }

    void SetRankingText(int no) =>
        page.SetText(Choice.IsFriend ? LocalizeManager.Get("RANKING_MODAL_FRIEND_RANK_TAB_TEXT") : LabelOf(no));

    void SetFriendButton() => goCheckBoxOn.Active = Choice.IsFriend;

    /// <summary>
    /// Number 0 normally matches no band, gets -1 from GetRankTop and so falls to the label for the
    /// player's own rank.
    /// </summary>
    string LabelOf(int no) =>
        GetRankTop(no) is > 0 and var top
            ? LocalizeManager.Format("RANKING_MODAL_RANK_RANGE_TEXT", top)
            : LocalizeManager.Get("RANKING_MODAL_MY_RANK_TAB_TEXT");

    /// <summary>The best rank of that band; -1 if there is no such band.</summary>
    int GetRankTop(int no) => Array.Find(Bands, band => band.no == no)?.rank_top ?? -1;

    void AddButton(int no, bool isUsable)
    {
        var entry = Instantiate(rankingSelectButtonPrefab, rankingSelectButtonPrefab.Node.Parent)!;
        entry.Node.Name = $"Band{no}";
        entry.Node.Active = true;
        entry.No = no;
        entry.Button.Init(LabelOf(no), () => Choose(new(no)), false);
        entry.Button.ButtonInteractable = isUsable;
        buttons.Add(entry);
    }

    /// <summary>
    /// Relies on SetPage offering an arrow only where a neighbour exists, which keeps the index
    /// within Bands. Calls onChangeRank directly, so lastSelectNo stays untouched.
    /// </summary>
    void Turn(int step) => onChangeRank(new(Bands[eventData.GetRankingIndex(Choice.BandNo(eventData)) + step].no));

    void Choose(RankingChoice choice)
    {
        lastSelectNo = choice.No;
        rankingWindow.Active = false;
        onChangeRank(choice);
    }
}

/// <summary>One band in the chooser.</summary>
public sealed class RankButton : UIBase
{
    public required Node chosenMark;

    public Modal.Button Button => Node.Get<Modal.Button>()!;
    public int No { get; set; }
}
