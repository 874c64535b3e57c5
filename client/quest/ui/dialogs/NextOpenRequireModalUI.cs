namespace KITRA.SceneQuest.UI;

/// <summary>Says what a lantern or chapter still needs; for stars with a gauge and a way to tips.</summary>
public sealed class NextOpenRequireModalUI : QuestNoticeModal
{
    public required Node starNeed;
    public required Text starNeedNumText;
    public required Slider gauge;
    public required Modal.Button helpButton;

    public void Initialize(Action close, string requireText, bool isNeedStar, int haveStar, int needStar)
    {
        var title = isNeedStar ? LocalizeManager.Get("QUEST_NEXT_OPEN_REQUIRE_MODAL_PART_TITLE") : "";
        Init1Button(title, requireText, LocalizeManager.Get("QUEST_NEXT_OPEN_REQUIRE_MODAL_CONF_BUTTON"), close);
        SetBgButtonListener(close);
        starNeed.Active = isNeedStar;
        helpButton.Node.Active = isNeedStar;
        if (!isNeedStar)
            return;
        starNeedNumText.Value = $"{haveStar:#,0}/{needStar:#,0}";
        if (gauge.Exists())
            gauge.Max = needStar;
        SetSliderValue(gauge, haveStar);
        helpButton.SetButtonListener(() => StartRoutine(NextOpenRequireModalSetting.CreateNextOpenTipsModal()), bOneShot: false);
    }
}
