/*
 * Lists what the visit's shop sells in one scrolling column, with a header and a list of cells for
 * each kind that has offers. The opener calls Initialize with the close action, then LineItems,
 * then In; Out plays the closing, after which the caller destroys the node. The callback given to
 * each list runs UpdateViews, which refreshes the lists, records LastBought and rewrites the
 * balance. ShopButtonMenu reads LastBought on closing, to show that item in the visit's item menu.
 */
namespace KITRA.SceneTouch.UI.ItemMenu;

using KITRA.SceneTouch.Character;
using KITRA.Shop.UI;
using VemraUtil;
using VemraUtil.Animation;
using VemraUtil.Scene;

/// <summary>The shop of a visit: featured offers, food, remedies and gifts, with sparkles on what the character likes.</summary>
public sealed class ShopModalMenu : UIBase
{
    sealed record Kind(string TextKey, string Tag, string Icon, Func<ShopOffer, bool> Holds);

    /// <summary>
    /// The order here is the order on screen. The featured kind must stay first, because LineItems
    /// and AddKind recognise it as kinds[0]. A featured food fits two kinds and is listed under
    /// both.
    /// </summary>
    static readonly Kind[] kinds =
    [
        new("SKINSHIP_REACTION_ITEM_PICKUP", "Item_Menu_Pickup", "icons/star-on", offer => offer.Master.IsPickup),
        new("SKINSHIP_REACTION_ITEM_FOOD", Tag.Item_Menu_Food, "touch/tab-food", offer =>
            offer.Type is ReactionItemType.Food or ReactionItemType.EventFood
        ),
        new("SKINSHIP_REACTION_ITEM_CURE", Tag.Item_Menu_Cure, "touch/tab-remedy", offer =>
            offer.Type is ReactionItemType.Medicine or ReactionItemType.EventMedicine
        ),
        new("SKINSHIP_REACTION_ITEM_PRESENT", Tag.Item_Menu_Present, "touch/tab-gift", offer =>
            offer.Type is ReactionItemType.Gift or ReactionItemType.EventGift
        ),
    ];

    public required Canvas canvas;
    public required KITRA.Modal.Button buttonBlackBase,
        buttonClose;
    public required CategoryUI categoryUI;
    public required ItemViewUI itemViewUI;
    public required Node itemIconRoot;
    public required Text haveWealthText;
    public required AnimationInOut animInOut;
    public required global::Common.Modal.ModalBlur blur;

    readonly List<ItemViewUI> itemViews = [];
    Action? closeAction;

    public bool IsClosing { get; private set; }

    /// <summary>What was bought last; null before the first purchase.</summary>
    public ItemDataManager.ItemData? LastBought { get; private set; }

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, false);
        canvas.SetCanvasCamera();
        UpdateRurerEdevNum();
    }

    protected override void OnDisable()
    {
        if (closeAction != null && BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(closeAction);
    }

    public void Initialize(Action close)
    {
        closeAction = close;
        BackButtonManager.SetBackAction(close);
        buttonBlackBase.SetButtonListener(close, false);
        buttonClose.SetButtonListener(close, false);
    }

    public IOperation? In() => animInOut.In();

    public IOperation? Out()
    {
        // Set before the animation starts, so that a second press finds it true in
        // ShopButtonMenu.CloseShopModal and starts no second closing.
        IsClosing = true;
        blur.Close();
        return animInOut.Out();
    }

    public void UpdateRurerEdevNum() => haveWealthText.Value = $"{ItemDataManager.RurerEdevTotalCount:#,0}";

    /// <summary>Lists all offers, and scrolls to the kind with this tag unless something is featured.</summary>
    public void LineItems(Action onBuyItem, string firstCategoryName)
    {
        var offers = ShopOffer.All().OrderBy(offer => offer.Lineup.sort_no).ToList();
        Node? first = null;
        foreach (var kind in kinds)
        {
            var listed = offers.FindAll(kind.Holds.Invoke);
            // AddKind stands before the tag test, so that a kind with offers is built even if it
            // is not the one to scroll to. As the featured kind comes first, ??= lets it win over
            // the requested one.
            if (
                listed.Count > 0
                && AddKind(kind, listed, onBuyItem) is { } header
                && (kind == kinds[0] || kind.Tag == firstCategoryName)
            )
                first ??= header;
        }
        if (first == null || itemIconRoot.Parent is not { } viewport)
            return;
        var depth = itemIconRoot.Rect.Top - (first.LocalPosition.Y + first.Rect.Top);
        // With content 2000 high in a viewport of 800, a header at depth 1500 scrolls only to
        // 1200, the end of the list. The inner Max keeps the upper bound at 0 for short content,
        // where Clamp would otherwise throw.
        itemIconRoot.AnchoredPosition = new(0, Math.Clamp(depth, 0, Math.Max(0, itemIconRoot.Height - viewport.Height)));
    }

    Node? AddKind(Kind kind, List<ShopOffer> offers, Action onBuyItem)
    {
        if (Instantiate(categoryUI, itemIconRoot) is not { } header || Instantiate(itemViewUI, itemIconRoot) is not { } list)
            return null;
        SetActive(header, true);
        SetActive(list, true);
        header.Init(LocalizeManager.Get(kind.TextKey));
        header.Node.Tag = kind.Tag;
        SetSprite(header.Node.Find("Icon")?.Get<Picture>(), Assets.Sprite(kind.Icon));
        list.categoryUI = header;
        // Joined delegates run in order, so LastBought and the balance are up to date before
        // onBuyItem runs.
        list.Init([.. offers.Select(offer => offer.Lineup)], (Action)UpdateViews + onBuyItem, false, false, null);
        itemViews.Add(list);
        foreach (var cell in list.ProductUIs)
        {
            var preference = TouchSystem.PreferenceFor(cell.ItemData?.MasterData?.item_code);
            cell.EnableParticleL = preference == ItemPreference.LOVE;
            cell.EnableParticleS = preference == ItemPreference.LIKE;
            // LineItems passes no empty list, so offers[0] exists; it is the featured offer with
            // the lowest sort_no. Its cell under another kind keeps the usual price colour.
            cell.Get<VisitProduct>()?.Init(isGold: kind == kinds[0] && cell.LineupId == offers[0].Lineup.id);
        }
        return header.Node;
    }

    void UpdateViews()
    {
        foreach (var list in itemViews)
        {
            list.UpdateView();
            list.CheckCategoryEmpty();
            // This must follow the list's own refresh, which resets the price colours that
            // VisitProduct then paints again. If two cells report a purchase, the later one sets
            // LastBought.
            foreach (var cell in list.ProductUIs)
                if (cell.Get<VisitProduct>()?.UpdateView() == true)
                    LastBought = cell.ItemData;
        }
        UpdateRurerEdevNum();
    }
}
