namespace KITRA.Common.Item;

using KITRA.Common.Header;
using KITRA.Modal;

/// <summary>The square icon of an item or a collection reward, with its counts; a tap opens its details. Template "ui/Item".</summary>
public sealed partial class ItemSUI : UIBase
{
    const float PictureScaleAboveCount = .85f,
        PictureLiftAboveCount = 10;
    static readonly Color bandColor = new(.07f, .05f, .14f, .72f),
        boostBandColor = new(.12f, .44f, .42f, .9f);

    public required Picture baseImage;
    public required ButtonExtention button;
    public required RawPicture image;
    public required Node imageIconDefaultObj,
        particle_S,
        particle_L,
        numHaveObj;
    public required Text nameText,
        numHaveText,
        numGetText;
    public required ClipPlayer animNumGet;

    /// <summary>Holds the picture, and makes room for the counts.</summary>
    public required Node pictureRoot;

    /// <summary>The dark band below the counts.</summary>
    public required Picture countBand;

    ItemDataManager.ItemData? itemData;

    public Picture? BaseImage => baseImage;
    public bool IsEnableViewItemInfo { get; set; } = true;
    public Action? ButtonPressInitAction { get; set; }
    public Action? ButtonLongPressAction { get; set; }
    public Action? OnOpenViewItemInfoAction { get; set; }
    public Action? OnCloseViewItemInfoAction { get; set; }

    public float ButtonLongPressTime
    {
        set => button.LongPressIntervalSeconds = value;
    }
    public bool ActiveParticle_S
    {
        set => particle_S.Active = value;
    }
    public bool ActiveParticle_L
    {
        set => particle_L.Active = value;
    }
    public bool EnableNameText
    {
        set => nameText.Node.Active = value;
    }

    protected override void OnCreate()
    {
        SetButtonListener(button, OnClick, isAdd: true);
        SetButtonOnPressInitListener(button, () => ButtonPressInitAction?.Invoke());
        SetButtonOnLongPressListener(button, () => ButtonLongPressAction?.Invoke());
    }

    /// <summary>Shows an item. The gained count is required here: a lone number means a collection.</summary>
    public void Init(
        int itemId,
        int getCount,
        int haveCount = -1,
        int maxCount = -1,
        bool shortageIsRed = false,
        bool isBoost = false,
        int setVisibleLimit = -1,
        string tagName = ""
    ) => Init(ItemDataManager.Get(itemId), getCount, haveCount, maxCount, shortageIsRed, isBoost, null, setVisibleLimit, tagName);

    /// <summary>A gained count below 1, an owned count below 0 and a needed count below 1 are left out. An unknown item shows the placeholder.</summary>
    public void Init(
        ItemDataManager.ItemData? itemData,
        int getCount = 0,
        int haveCount = -1,
        int maxCount = -1,
        bool shortageIsRed = false,
        bool isBoost = false,
        Action? iconLoadedAction = null,
        int setVisibleLimit = -1,
        string tagName = ""
    )
    {
        Clear();
        if (itemData?.MasterData is not { } master)
            return;
        this.itemData = itemData;
        PictureRequest.Load(master.ItemIconPath, image, imageIconDefaultObj, tagName, iconLoadedAction);
        nameText.Value = master.title;
        var type = (ItemType)master.item_type;
        UpdateParam(type, getCount, haveCount, maxCount, shortageIsRed, type == ItemType.RurerEdev, setVisibleLimit);
        ShowBoost(animNumGet, isBoost);
        countBand.Color = isBoost ? boostBandColor : bandColor;
    }

    /// <summary>Redraws the counts only.</summary>
    public void UpdateParam(
        ItemType itemType,
        int getCount,
        int haveCount = -1,
        int maxCount = -1,
        bool shortageIsRed = false,
        bool isRurerEdev = false,
        int setVisibleLimit = -1
    )
    {
        numGetText.Node.Active = getCount >= 1;
        if (getCount >= 1)
            numGetText.Value = LocalizeManager.Format(isRurerEdev ? "ITEM_GET_TEXT_2" : "ITEM_GET_TEXT", getCount).Trim();
        var cap = setVisibleLimit != -1 ? setVisibleLimit : (int)(itemType == ItemType.Ap ? MaxVisible.AP : MaxVisible.DEFAULT);
        numHaveObj.Active = haveCount >= 0;
        if (haveCount >= 0)
            numHaveText.Value = CountText.Item.Format(haveCount, maxCount, shortageIsRed, cap);
        MakeRoomForCounts(getCount >= 1 || haveCount >= 0);
    }

    /// <summary>Shows or hides the hopping mark of a reward that an event has raised.</summary>
    internal static void ShowBoost(ClipPlayer? mark, bool isBoost) => SetActive(mark, isBoost);

    void MakeRoomForCounts(bool hasCounts)
    {
        countBand.Node.Active = hasCounts;
        if (!pictureRoot.Exists())
            return;
        pictureRoot.Scale = new(hasCounts ? PictureScaleAboveCount : 1);
        pictureRoot.AnchoredPosition = new(0, hasCounts ? PictureLiftAboveCount : 0);
    }

    /// <summary>Takes away all that an earlier content has left, also pictures that are still on their way.</summary>
    void Clear()
    {
        itemData = null;
        PictureRequest.Begin(image, imageIconDefaultObj);
        nameText.Value = "";
        UpdateParam(default, 0);
        ShowBoost(animNumGet, false);
        ClearCollection();
    }

    void OnClick()
    {
        if (!IsEnableViewItemInfo || (itemData == null && collectionData == null))
            return;
        SePlayer.PlaySE(SeId.Select, false);
        StartRoutine(ViewItemInfo());
    }

    IEnumerator ViewItemInfo()
    {
        OnOpenViewItemInfoAction?.Invoke();
        var dialog = itemData != null ? ModalManager.OpenItemDetail(itemData) : ModalManager.OpenCollectionDetail(collectionData);
        yield return Wait.While(() => dialog.Exists());
        OnCloseViewItemInfoAction?.Invoke();
    }
}
