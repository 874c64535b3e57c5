namespace KITRA.SceneQuest.UI;

/// <summary>The icon of one kind of campaign, shown while it runs on a map.</summary>
public sealed class BoostInfoUI : BaseIconUI
{
    /// <summary>The plate with the remaining time.</summary>
    public required Node limitPlate;

    public void Initialize(string questCode, int chapterNo, int mode_type, CampaignType campaignType, bool isDisplayLimitTime)
    {
        limitPlate.Active = isDisplayLimitTime;
        if (
            QuestClearDataManager.GetCampaignInfo(questCode, chapterNo, mode_type, (int)campaignType) is
            { IsCampaign: true } running
        )
            StartCountdown(running.end == "" ? DateTime.MaxValue : running.End);
        else
            SetActive(false);
    }
}
