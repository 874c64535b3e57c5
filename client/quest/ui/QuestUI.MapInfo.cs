namespace KITRA.SceneQuest.UI;

using KITRA.Modal;
using KITRA.SceneQuest.Coma;
using VemraUtil;

// What the screen says about the map that is shown.
public sealed partial class QuestUI
{
    const int UnknownStarCount = 999;

    /// <summary>The small line over a map's title.</summary>
    public static string OverlineOf(MapId map) =>
        map.IsMain ? LocalizeManager.Format("QUEST_CHAPTER_NUMBER", map.Chapter) : LocalizeManager.Get("HOME_APP_EVENT");

    public void SetMapInfo()
    {
        var map = ComaDataManager.Map;
        var title = map.IsMain ? map.MasterChapter?.chapter_name : EventDataManager.GetByQuestCode(map.QuestCode)?.EventTitle;
        if (title != null)
            headerUI.SetChapterTitle(title, OverlineOf(map));
        if (!mapInfoUI.Exists())
            return;
        mapInfoUI.SetActiveStarBase(map.Type);
        mapInfoUI.SetActiveKeyBase(map.Type);
        mapInfoUI.NowGetResultNum = QuestSystem.GetNowGetResultNum();
    }

    public void SetNowModeCanGetResultNum()
    {
        if (mapInfoUI.Exists())
            mapInfoUI.AllCanGetResultNum = ComaDataManager.Map.MasterMode?.canGetStar ?? UnknownStarCount;
    }

    public void SetNowHaveKeyItemNum()
    {
        if (mapInfoUI is not { } panel)
            return;
        var key = ComaDataManager.Map.MasterMode?.getUnlockItemID() ?? -1;
        panel.KeyItem = key > 0;
        if (key <= 0)
            return;
        panel.keyButton.SetButtonListener(() => ModalManager.OpenItemDetail(ItemDataManager.Get(key)), false);
        panel.KeyItemNum = Math.Max(0, ItemDataManager.TotalCountByItemId(key));
        if (ResponseCache.GetMasterItem(key)?.ItemIconPath is { Length: > 0 } path)
            GeneralImageManager.Load(path, panel.ShowKeyItemImage, GeneralImageManager.LoadType.LoadOrDownload, "", true, null);
    }

    /// <summary>Shows the points of an event that is a hunt with something to win.</summary>
    public void InitializeHantPointInfo()
    {
        if (!hantPointInfoUI.Exists())
            return;
        var shown = EventDataManager.GetByQuestCode(ComaDataManager.QuestCode);
        var isHunt =
            shown is { IsHunt: true, Data: { } row, EventStatus: not (int)EventStatus.Close }
            && (shown.IsBoxGacha || row.hunt.reward.Length > 0);
        if (!isHunt)
            hantPointInfoUI.SetActiveHantLimitBoostEffectUI(false);
        SetActive(hantPointInfoUI, isHunt);
        if (!isHunt)
            return;
        hantPointInfoUI.Initialize(shown!, true, null, UpdateBadgeInfoOnEventIcon);
        if (SceneQuest.Option is { oldHantPoint: { } before, isOpenBattlePrepareModal: false } option && option.IsFromAllBattle())
            hantPointInfoUI.Await(shown!.NowHantPoint - before);
    }

    /// <summary>The points that the last duel has brought fly from its lantern to their panel.</summary>
    public void ReceiveHantPoints()
    {
        if (hantPointInfoUI.Exists() && ComaDataManager.LanternOf(SceneQuest.Option.nowPlayPartID) is { } lantern)
            hantPointInfoUI.Receive(lantern);
    }
}
