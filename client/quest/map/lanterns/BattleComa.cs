namespace KITRA.SceneQuest.Coma;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneQuest.UI;
using static KITRA.SceneQuest.SceneQuest;
using MapType = KITRA.Network.Response.MasterQuest.MapType;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

/// <summary>The lantern of a duel, with the stars won in it.</summary>
public sealed class BattleComa : PartComa
{
    /// <summary>With so many stars a duel can be won again without playing it.</summary>
    public const int QuickClearStars = 2;
    const float SecondsBetweenStars = .05f;

    public required Node allStar;
    public List<BattleResultStarUI> starList = [];

    int Stars => QuestClearDataManager.GetNowModeClearInfo(myID)?.star ?? 0;

    /// <summary>The stars of the last play are still to land.</summary>
    bool WasJustPlayed => myID == Option.nowPlayPartID && Option.IsFromAllBattle() && !QuestTutorial.IsStarting;

    public override void Initialize(PartType comaType, int myID, MapType mapType, Texture? comaImage)
    {
        base.Initialize(comaType, myID, mapType, comaImage);
        if (QuestSystem.GetPartMasterData(myID) is { part_sign: not "" and var words })
            Templates.Load<SignpostUI>("Quest/Coma/Signpost", allStar.Parent)?.Show(words, myID, comaButton.Click);
    }

    protected override void SetActiveLockObj(bool isLocked)
    {
        base.SetActiveLockObj(isLocked);
        allStar.Active = !isLocked;
    }

    public void SetBattleResultStar()
    {
        var lit = WasJustPlayed ? Option.oldStar : Stars;
        for (var i = 0; i < starList.Count; i++)
            starList[i].SetStarOnOffChange(i < lit);
    }

    public IEnumerator UpdateBattleResult()
    {
        if (!WasJustPlayed || Stars <= Option.oldStar)
            yield break;
        QuestSoundSystem.PlaySE(SeId.BattleResultStar);
        foreach (var star in starList.Take(Stars).Skip(Option.oldStar))
        {
            StartRoutine(star.SetStarOnOffChange(true, isPlayOpenAnim: true));
            yield return Wait.Seconds(SecondsBetweenStars);
        }
    }

    protected override void Enter()
    {
        if (IsExistPartInMasterBattleStageData(myID))
            StartRoutine(BootBattle());
        else
            CreateNotExistPartModal();
    }

    static bool IsExistPartInMasterBattleStageData(int partID) => BattleStageDataManager.Get(partID) != null;

    void CreateNotExistPartModal() =>
        NextOpenRequireModalSetting.CreateNextOpenRequireModal(
            LocalizeManager.Format("QUEST_NEXT_OPEN_REQUIRE_NOT_EXIST_PART", myID)
        );

    IEnumerator BootBattle()
    {
        using var hold = new Hold(Off.Taps);
        LoadingManager.SetSimpleLoading(true);
        yield return ApiManager.QuestBattleReward(myID, false);
        yield return Wait.While(NetworkManager.ExistQueue<QuestGetChapter>);
        LoadingManager.SetSimpleLoading(false);
        if (QuestClearDataManager.GetNowModeClearInfo(myID) is not { } record)
            yield break;
        if (record.star >= QuickClearStars)
            yield return QuickClearModalSetting.CreateQuickClearModal(myID);
        else
            yield return BattlePrepareModalSetting.CreateBattlePrepareModal(myID);
    }
}
