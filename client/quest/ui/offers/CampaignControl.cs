namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.Data;
using KITRA.Network;

/// <summary>The campaigns of one map: more experience, more drops, more money, and duels without AP.</summary>
public sealed class CampaignControl : UIBase
{
    public BoostInfoUI? expBoostInfoUI;
    public BoostInfoUI? itemBoostInfoUI;
    public BoostInfoUI? vozedBoostInfoUI;
    public BoostInfoUI? APCampaignInfoUI;

    // The free duels' icon while some are left, and once all are won.
    public Text? textEventLimit;
    public Node? particle;
    public Node? book;
    public Text? textEventEnd;
    public Node? disableFilter;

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
        SetActive(textEventLimit, !isUsedUp);
        SetActive(particle, !isUsedUp);
        SetActive(book, !isUsedUp);
        SetActive(textEventEnd, isUsedUp);
        SetActive(disableFilter, isUsedUp);

        void Show(BoostInfoUI? icon, CampaignType type, bool isOffered)
        {
            if (isOffered)
                icon?.Initialize(questCode, chapterNo, mode_type, type, isDisplayLimitTime);
            else
                SetActive(icon, false);
        }
    }
}
