/*
 * Sets up the header of the event page and decides where its back button leads. Initialize stores
 * the callbacks, wires the currency and home buttons and asks WayBack for a label and an action.
 * The title's button and the back key then share that action, so both lead to the same place.
 */
namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common.Header;
using KITRA.SceneHome.App;
using KITRA.SceneRevaziZivaz;
using VemraUtil.Scene;

/// <summary>The event page's header; its way back depends on where the player came from.</summary>
public sealed class EventTopHeaderUI : UIBase
{
    public required TitleBase titleBase;
    public required HeaderCommon headerCommon;

    Action? closeEvent;
    Action? toHomeEvent;
    Action? BackAction;
    /// <summary>
    /// Never reset, so closeEvent runs at most once for this header.
    /// </summary>
    bool isClosing;

    public void Initialize(Action closeEvent, Action? toHomeEvent, bool isFromQuestMap, bool isFromAnniversary)
    {
        this.closeEvent = closeEvent;
        this.toHomeEvent = toHomeEvent;
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, true);
        headerCommon.OnBillingPlusButton = () => SceneShop.SceneShop.IsFromEvent = true;
        // Belongs with the next line: the plus button pauses the page's watch on the reward end,
        // and the finished supply resumes it.
        headerCommon.OnVirtualPlusButton = EventTopModalSetting.PauseUpdateEventRewardEndDateTime;
        headerCommon.OnVirtualSupplyFinished = EventTopModalSetting.ResumeUpdateEventRewardEndDateTime;
        headerCommon.SetHomeButton(OnHomeButton, true, false);
        // WayBack answers both of these cases before it looks at the flag, so clearing it matters
        // only for a page opened later.
        if (isFromQuestMap || SceneManager.CurrentSceneId == SceneId.SceneHome)
            SceneQuest.Option.eventTopModalBootInfo.isFromHowToGetCard = false;
        var (label, action) = WayBack(isFromQuestMap, isFromAnniversary);
        BackAction = action;
        titleBase.SetTitle(LocalizeManager.Get("EVENT_TOP_TITLE"));
        titleBase.SetBackAppMode(label, action, false);
    }

    public void OnCloseButton()
    {
        if (isClosing)
            return;
        isClosing = true;
        closeEvent?.Invoke();
    }

    protected override void OnEnable() => BackButtonManager.SetBackAction(OnBackKey);

    void OnBackKey()
    {
        // The key stays with the page until it is gone, also while it comes in or goes out.
        BackButtonManager.SetBackAction(OnBackKey);
        // The press is dropped without sound or action, but the key has been taken again above, so
        // the next press arrives here too.
        if (!InputSystem.Enabled || AppSceneManager.IsCovered)
            return;
        SePlayer.PlaySE(SeId.Cancel, false);
        BackAction?.Invoke();
    }

    void OnHomeButton()
    {
        // While an app above is still closing, home would wait for it in vain.
        if (!AppSceneManager.IsCovered)
            EventCalls.GoHome(toHomeEvent);
    }

    /// <summary>
    /// Only raises a flag; neither closeEvent nor the home callback is run on this way back.
    /// </summary>
    static void LoadPrevAppScene() => SceneQuest.Option.isBackPrevScene = true;

    /// <summary>To the list of past events, which would otherwise open an event's page again.</summary>
    static void ReturnToReruns()
    {
        // Cleared before the way back is set off, so that the list does not find the old request.
        SceneRevaziZivaz.eventTopGoQuestOption = null;
        LoadPrevAppScene();
    }

    (string Label, Action Action) WayBack(bool isFromQuestMap, bool isFromAnniversary)
    {
        var boot = SceneQuest.Option.eventTopModalBootInfo;
        var appBelow = AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneQuest);
        var home = LocalizeManager.Get("COMMON_HOME");
        // The first matching arm wins, so the order is the rule. The current scene comes before
        // the quest map, and that before the boot flags: a page opened from the quest map closes
        // back to it even if isFromLauncher is set. The last arms go by the app below, and
        // anything else simply closes the page.
        return SceneManager.CurrentSceneId switch
        {
            SceneId.SceneHome => (isFromAnniversary ? LocalizeManager.Get("HOME_APP_ANNIVERSARY") : home, OnCloseButton),
            SceneId.SceneRevaziZivaz => (LocalizeManager.Get("HOME_APP_REVAZIZIVAZ"), OnCloseButton),
            _ when isFromQuestMap => (LocalizeManager.Get("HOME_APP_QUEST"), OnCloseButton),
            _ when boot.isFromHowToGetCard => (appBelow, LoadPrevAppScene),
            _ when boot.isFromLauncher => (home, OnHomeButton),
            _ when SceneQuest.Option.IsToPromo() => (LocalizeManager.Get("HOME_APP_QUEST"), OnCloseButton),
            _ when AppSceneManager.PrevSceneID(SceneId.SceneQuest) == SceneId.SceneHome => (appBelow, OnHomeButton),
            _ when AppSceneManager.PrevSceneID(SceneId.SceneQuest) == SceneId.SceneRevaziZivaz => (appBelow, ReturnToReruns),
            _ => (appBelow, OnCloseButton),
        };
    }
}
