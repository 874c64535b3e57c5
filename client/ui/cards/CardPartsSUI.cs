namespace KITRA.Common.Card;

using KITRA.Common.Header;
using KITRA.Common.Item;
using KITRA.Modal;

/// <summary>The small icon of a card's scraps with their counts; template "ui/CardPartsS".</summary>
public sealed class CardPartsSUI : CardView
{
    public required ButtonExtention button;
    public required Text statusText,
        dateText,
        numHaveText,
        numGetText;
    public required Node dateObj,
        numHaveObj,
        countObj;
    public required ClipPlayer animNumGet;

    bool enableViewCardPartsInfo = true;
    Action? OnComposite;

    public int itemId { get; private set; }
    public Action? OnOpenViewCardPartsDetailAction { get; set; }
    public Action? OnCloseViewCardPartsDetailAction { get; set; }

    public bool ButtonEnabled
    {
        set
        {
            button.Enabled = value;
            image.TakesTouches = value;
        }
    }

    protected override RarityAnimation.CardSize GlowSize => RarityAnimation.CardSize.S;

    /// <summary>Shows a scrap; counts below 0 are hidden. Without a click action a tap opens its details.</summary>
    public void Init(
        int item_id,
        Action? onClick = null,
        Action? onLongPress = null,
        Action? iconLoaded = null,
        int getCount = -1,
        int haveCount = -1,
        int maxCount = -1,
        bool shortageIsRed = false,
        bool isBoost = false,
        string tagName = "",
        bool bReuse = false,
        bool isMovieStillMark = true
    )
    {
        itemId = item_id;
        ViewSetting(true, true, false, false, getCount, haveCount, maxCount, shortageIsRed, isBoost, isMovieStillMark);
        if (Face.IsKnown)
            CardLoader.LoadCardSTexture(Face.Code, 0, image, bReuse ? null : iconLoaded, imageDefault, tagName);
        else
            ResetImage();
        SetButtonListener(button, onClick ?? OnClick);
        if (onLongPress != null)
            SetButtonOnLongPressListener(button, onLongPress);
        ButtonEnabled = true;
    }

    public void ViewSetting(
        bool isSin = true,
        bool isRare = true,
        bool isParam = false,
        bool isGetTime = false,
        int getCount = -1,
        int haveCount = -1,
        int maxCount = -1,
        bool shortageIsRed = false,
        bool isBoost = false,
        bool isMovieStillMark = true
    )
    {
        var cardData = CardDataManager.GetCardFragmentByItemId(itemId);
        Face = CardFace.Of(cardData);
        ShowMarks(isSin, isRare, isMovieStillMark);
        ShowGlow(Face.IsURPlus);
        statusText.Node.Active = isParam;
        dateObj.Active = !isParam && isGetTime;
        if (isParam)
            statusText.Value = $"{cardData.totalParam:#,0}";
        else if (isGetTime)
            dateText.Value = TimeText.Day(cardData.fragment.GetDatetime);

        SetGetCount(getCount);
        SetHaveCount(haveCount, maxCount, shortageIsRed);
        ItemSUI.ShowBoost(animNumGet, isBoost);
    }

    /// <summary>With an action for composing, the details offer to make the card.</summary>
    public void SetDetailViewEnabled(bool enableViewCardPartsInfo, Action? onCompositeDetail = null)
    {
        this.enableViewCardPartsInfo = enableViewCardPartsInfo;
        OnComposite = onCompositeDetail;
    }

    void SetGetCount(int getCount)
    {
        countObj.Active = getCount >= 0;
        if (getCount >= 0)
            numGetText.Value = LocalizeManager.Format("CARDPARTS_GET_TEXT", $"{getCount:#,0}");
    }

    void SetHaveCount(int haveCount, int maxCount, bool shortageIsRed)
    {
        numHaveObj.Active = haveCount >= 0;
        if (haveCount >= 0)
            numHaveText.Value = CountText.CardParts.Format(haveCount, maxCount, shortageIsRed, (int)MaxVisible.DEFAULT);
    }

    void OnClick()
    {
        if (enableViewCardPartsInfo)
            StartRoutine(ViewCardPartsInfo());
        SePlayer.PlaySE(SeId.Select, false);
    }

    IEnumerator ViewCardPartsInfo()
    {
        OnOpenViewCardPartsDetailAction?.Invoke();
        var data = CardDataManager.GetCardFragmentByItemId(itemId);
        var dialog =
            OnComposite == null
                ? ModalManager.OpenCardPartsDetail(data)
                : ModalManager.OpenCompositeCardPartsDetail(data, null, () => OnComposite?.Invoke());
        yield return Wait.While(() => dialog.Exists());
        OnCloseViewCardPartsDetailAction?.Invoke();
    }
}
