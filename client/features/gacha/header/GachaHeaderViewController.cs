namespace KITRA.Gacha;

using Engine;
using KITRA.Common.Header;
using KITRA.Gacha.Header;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Animation;

/// <summary>The app's header: the ways back, the history, and what the board in view can be paid with.</summary>
public sealed class GachaHeaderViewController : UIBase
{
    public AnimationInOut anmInOut = null!;
    public HeaderCommon headerCommon = null!;
    public TitleBase titleBase = null!;
    public KITRA.Modal.Button historyButton = null!;
    public Node extras = null!;
    public List<GachaTicket> tickets = [];

    [Runtime]
    public Action? onHome,
        onHomeTutorial,
        onPrevApp;

    public Button ButtonHome => headerCommon.ButtonHome!;

    /// <summary>What the back button is called in this app and at the drawers.</summary>
    public static string BackLabel(SceneId scene, bool isFromEvent = false) =>
        isFromEvent || EventTopModalSetting.IsOpenEventTopModal ? LocalizeManager.Get("HOME_APP_EVENT")
        : HomeSystem.AnniversaryEventId != 0 && AppSceneManager.PrevSceneID(scene) == SceneId.SceneHome
            ? LocalizeManager.Get("HOME_APP_ANNIVERSARY")
        : AppSceneManager.PrevSceneNameToLocalized(scene);

    public void Init(Action onSupplied)
    {
        headerCommon.OnApSupplyFinished = onSupplied;
        headerCommon.OnVirtualSupplyFinished = onSupplied;
        headerCommon.SetHomeButton(
            () =>
            {
                onHome?.Invoke();
                onHomeTutorial?.Invoke();
            },
            true,
            false
        );
        titleBase.SetTitle(LocalizeManager.Get("HOME_APP_GACHA"));
        titleBase.SetBackAppMode(BackLabel(SceneId.SceneGacha), () => onPrevApp?.Invoke(), true);
        ArmHistory();
        // They join the row of counters, which closes up around those that are hidden.
        extras.SetParent(headerCommon.billingCurrency!.Node.Parent);
        extras.SetFirst();
    }

    /// <summary>Shows the counters of all that these ways to draw cost. Gems always show.</summary>
    public void ShowCounters(IEnumerable<MasterGacha.List.Mode> modes)
    {
        int[] items = [.. modes.SelectMany(mode => mode.cost.Take(1)).Select(cost => cost.item_id)];
        tickets.ForEach(ticket => ticket.ShowIfAmong(items));
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        headerCommon.SetCurrencyVisible(CurrencyType.Virtual, modes.Any(mode => mode.IsVirtual));
    }

    public Operation HeaderIn()
    {
        PhoneUIManager.Instance?.IsActiveUI = true;
        return anmInOut.In();
    }

    public Operation HeaderOut()
    {
        PhoneUIManager.Instance?.IsActiveUI = false;
        return anmInOut.Out();
    }

    void ArmHistory() => historyButton.SetButtonListener(() => Modal.Manager.GetHistoryModal(null).Init(ArmHistory));
}
