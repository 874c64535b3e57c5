/*
 * Wires the header's buttons and keeps a counter for each item of the gacha master list. Init has
 * to run first and only once, because it creates the counters; ShowTickets then merely shows or
 * hides them to suit the board in view. The home and back buttons read their actions when pressed,
 * so these can be set or changed after Init. HeaderIn and HeaderOut slide the header and switch
 * the phone UI along with it.
 */
namespace KITRA.Gacha;

using KITRA.Common.Header;
using KITRA.Gacha.Header;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Animation;

/// <summary>The app's header: the ways back, the history, and what the board in view can be paid with.</summary>
public sealed class GachaHeaderViewController : UIBase
{
    public required AnimationInOut anmInOut;
    public required HeaderCommon headerCommon;
    public required TitleBase titleBase;
    public required KITRA.Modal.Button historyButton;
    public required Node extras;
    public required GachaTicket ticketTemplate;

    [Runtime]
    public Action? onHome,
        onHomeTutorial,
        onPrevApp;

    /// <summary>
    /// Filled by Init, one for each master row whether the player holds the item or not, so that
    /// ShowTickets can pick among them by item id.
    /// </summary>
    readonly List<GachaTicket> tickets = [];

    public Button ButtonHome => headerCommon.ButtonHome!;

    /// <summary>What the back button is called in this app and at the drawers.</summary>
    public static string BackLabel(SceneId scene, bool isFromEvent = false) =>
        isFromEvent || EventTopModalSetting.IsOpenEventTopModal ? LocalizeManager.Get("HOME_APP_EVENT")
        : KITRA.SceneBattle.SceneBattle.Option.IsFrontBackToQuest ? LocalizeManager.Get("HOME_APP_QUEST")
        : HomeSystem.AnniversaryEventId != 0 && AppSceneManager.PrevSceneID(scene) == SceneId.SceneHome
            ? LocalizeManager.Get("HOME_APP_ANNIVERSARY")
        : AppSceneManager.PrevSceneNameToLocalized(scene);

    public void SetApSupplyCallback(Action onApSupply) => headerCommon.OnApSupplyFinished = onApSupply;

    public void SetVirtualSupplyCallback(Action onVirtualSupply) => headerCommon.OnVirtualSupplyFinished = onVirtualSupply;

    public void Init()
    {
        // One press runs both actions, onHome before onHomeTutorial; either may be null.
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
        foreach (var row in ResponseCache.MetaGetData?.master_gacha_item.list ?? [])
        {
            // Created below extras, so moving that node afterwards takes all the counters along.
            var ticket = Instantiate(ticketTemplate, extras)!;
            ticket.Init(row.item_id);
            tickets.Add(ticket);
        }
        // They join the row of counters, which closes up around those that are hidden.
        extras.SetParent(headerCommon.billingCurrency.Node.Parent);
        // Must follow SetParent: the place is counted among the children of the new parent.
        extras.SetFirst();
    }

    public void SetCurrencyVisible(CurrencyType type, bool flag) => headerCommon.SetCurrencyVisible(type, flag);

    /// <summary>Shows the counters of these items only.</summary>
    public void ShowTickets(HashSet<int> itemIds) =>
        tickets.ForEach(ticket => SetActive(ticket, itemIds.Contains(ticket.ItemId)));

    public Operation HeaderIn()
    {
        // The phone UI changes at once, before the slide starts; the returned Operation stands for
        // the slide alone. HeaderOut does the same the other way round.
        PhoneUIManager.Instance?.IsActiveUI = true;
        return anmInOut.In();
    }

    public Operation HeaderOut()
    {
        PhoneUIManager.Instance?.IsActiveUI = false;
        return anmInOut.Out();
    }

    /// <summary>
    /// Also handed to the history dialog as its callback, through which the button gets its
    /// listener anew.
    /// </summary>
    void ArmHistory() => historyButton.SetButtonListener(OnClick_History);

    void OnClick_History() => Modal.Manager.GetHistoryModal(null).Init(ArmHistory);
}
