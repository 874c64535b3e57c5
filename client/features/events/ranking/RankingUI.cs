namespace KITRA.SceneQuest.UI.Event.Ranking;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using VemraUtil.Scene;
using EventData = KITRA.Data.EventDataManager.EventData;
using RankingEntry = KITRA.Network.Response.Ranking.List.RankingList;

/// <summary>An event's ranking, fetched one band of ranks at a time or for friends only.</summary>
public sealed class RankingUI : UIBase
{
    const float RowSpacing = 8;

    public required ScrollView scrollRect;
    public required RankingInfoListItem rankingInfoPrefab;
    public required RankingBottom rankingBottom;
    public required Node goRankingInfo;
    public required Node emptyNote;
    public required Text textUpdateTime;

    /// <summary>How-to-get dialogs that were open when one of them led to another app.</summary>
    readonly List<Node> modalObjs = [];
    PooledList<RankingInfoListItem> list = null!;
    EventData eventData = null!;
    Action<int> myRankUpdateEvent = null!;
    RankingGetList.ResponseData? answer;
    Routine? fetch;

    public void Init(EventData data, Action<int> onRankChanged)
    {
        eventData = data;
        myRankUpdateEvent = onRankChanged;
        list = new(scrollRect, rankingInfoPrefab, RowSpacing);
        rankingBottom.Init(data, OnChangeRank);
    }

    /// <summary>The first visit fetches the list around the player; later ones show it as it was.</summary>
    public void CreateContents()
    {
        if (answer == null)
            OnChangeRank(rankingBottom.Choice);
    }

    public void SetDialogsActive(bool active) => modalObjs.ForEach(dialog => dialog.Active = active);

    protected override void OnDestroy()
    {
        list?.Dispose();
        modalObjs.ForEach(dialog => dialog.Destroy());
        base.OnDestroy();
    }

    void OnChangeRank(RankingChoice choice)
    {
        if (fetch is not { IsRunning: true })
            fetch = StartRoutine(CallApi(choice));
    }

    IEnumerator CallApi(RankingChoice choice, bool isAgain = false)
    {
        var band = choice.BandNo(eventData);
        var api = new RankingGetList
        {
            post_data =
            {
                event_id = eventData.EventId,
                ranking_no = choice.IsFriend ? 0 : band,
                ranking_filter_type = choice.IsFriend ? 1 : 0,
            },
        };
        yield return api.SendCovered(QueueType.Less);
        if (api.Status != Status.Success)
            yield break;
        answer = api.response_data;
        eventData.NowRank = answer.ranking.rank;
        // The player has changed bands since the rank was last told: this one lists others only.
        if (!choice.IsFriend && choice.BandNo(eventData) != band && !isAgain)
        {
            yield return CallApi(choice, isAgain: true);
            yield break;
        }
        myRankUpdateEvent(eventData.NowRank);
        goRankingInfo.Active = !eventData.IsJoining;
        textUpdateTime.Value = TimeText.Fill("RANKING_MODAL_UPDATE_DATE_TIME_TEXT", GameTimer.Now);
        rankingBottom.SetPage(choice);
        AddItems(answer.ranking.list?.FirstOrDefault()?.ranking_list ?? [], choice.IsFriend || choice.IsMine);
    }

    void AddItems(RankingEntry[] entries, bool bMyRank)
    {
        emptyNote.Active = entries.Length == 0;
        var me = UserManager.GetCurrentUser()?.id;
        // A list without the player begins at its top.
        var mine = bMyRank ? Math.Max(0, Array.FindIndex(entries, entry => entry.player_id == me)) : 0;
        Action<int> onClickIcon = OpenHowToGet;
        list.Show(entries.Length, (row, i) => row.Init(entries[i], eventData, entries[i].player_id == me, onClickIcon), mine);
    }

    void OpenHowToGet(int collectionId) =>
        SceneManager.StartCoroutineByInstance(
            ModalManager.OpenHowToGetReward(collectionId, answer?.target_access, null, onMoveScene: KeepOpenDialogs)
        );

    void KeepOpenDialogs()
    {
        modalObjs.Clear();
        modalObjs.AddRange(ModalManager.ObjectList.Where(dialog => dialog.Exists()));
    }
}

/// <summary>What the ranking lists: a band by its number (0 is the player's own), or friends.</summary>
public readonly record struct RankingChoice(int No = 0, bool IsFriend = false)
{
    public bool IsMine => No == 0;

    /// <summary>The first band for a player without a rank.</summary>
    public int BandNo(EventData data) =>
        !IsMine ? No
        : data.GetNowRankNo > 0 ? data.GetNowRankNo
        : data.RankingList?.FirstOrDefault()?.no ?? 0;
}
