namespace KITRA.SceneQuest.UI;

/// <summary>The campaigns of one map: more experience, more drops, more money, and duels without AP.</summary>
public sealed class CampaignControl : UIBase
{
    public required BoostInfoUI expBoostInfoUI;
    public required BoostInfoUI itemBoostInfoUI;
    public required BoostInfoUI vozedBoostInfoUI;
    public required BoostInfoUI APCampaignInfoUI;

    // The free duels' icon while some are left, and once all are won.
    public required Text textEventLimit;
    public required Node particle;
    public required Node book;
    public required Text textEventEnd;
    public required Node disableFilter;

    public void Initialize(string questCode, int chapterNo, int mode_type, bool isDisplayLimitTime)
    {
        // A beginner has enough to look at.
        var isPastTutorial =
            QuestClearDataManager.GetPartClearInfo(MasterQuestDataManager.GetPartID_Tutorial23_20()) is { is_clear: 1 };
        Show(expBoostInfoUI, CampaignType.Exp, isPastTutorial);
        Show(itemBoostInfoUI, CampaignType.ItemDrop, isPastTutorial);
        Show(vozedBoostInfoUI, CampaignType.Money, isPastTutorial);
        Show(APCampaignInfoUI, CampaignType.ZeroAp, isPastTutorial && QuestClearDataManager.IsAPZeroCampaign());
        var isUsedUp = QuestClearDataManager.GetIsAllClearMode(questCode, chapterNo, mode_type);
        textEventLimit.Node.Active = !isUsedUp;
        particle.Active = !isUsedUp;
        book.Active = !isUsedUp;
        textEventEnd.Node.Active = isUsedUp;
        disableFilter.Active = isUsedUp;

        void Show(BoostInfoUI? icon, CampaignType type, bool isOffered)
        {
            if (isOffered)
                icon?.Initialize(questCode, chapterNo, mode_type, type, isDisplayLimitTime);
            else
                SetActive(icon, false);
        }
    }
}
