namespace KITRA.SceneQuest.UI;

// Stand-in for prepare: the entry points; no button shows yet.
/// <summary>Offers a video for AP or for more tries.</summary>
public sealed class AdModalButtonControlUI : UIBase
{
    public enum AdRequireType
    {
        AP,
        BattleCount,
    }

    public void Initialize(
        AdRequireType adRequireType,
        Action? showedAdEvent_AP,
        Action? showAdEvent_BattleCount,
        int partID,
        int maxChallengeNum,
        Action? onClickBtn,
        bool isFromQuestMap,
        bool isRequireCheckPlayCount
    ) { }

    public void SetActiveAllObj() { }

    public void SetAPCanvasGroup(bool active) { }
}
