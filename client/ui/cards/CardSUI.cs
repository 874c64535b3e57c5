namespace KITRA.Common.Card;

using KITRA.Network.Response;
using KITRA.SceneContacts;

/// <summary>The small icon of a character card or a memory card; template "ui/CardS".</summary>
public sealed class CardSUI : CardView
{
    public required ButtonExtention button;
    public required Picture skillImage1,
        skillImage2;
    public required Text statusText,
        statusText_StageSin,
        dateText,
        countNumText;
    public required Node dateObj,
        countObj,
        newObj,
        goMatchEffect;

    /// <summary>Where the stars stand above a status line, and without one.</summary>
    public float starsHigh,
        starsLow;

    int level,
        count;

    public int cardId { get; private set; }
    public bool isChara { get; private set; } = true;
    public bool isNoUser { get; private set; }
    public Node? TransAttribute => attrImage?.Node;

    protected override RarityAnimation.CardSize GlowSize => RarityAnimation.CardSize.S;

    /// <summary>
    /// Shows a card; a level below 0 means the card's own, 0 none. Without any action the icon lets taps through.
    /// A late picture of an earlier card is dropped with or without <paramref name="loadingCardId"/>.
    /// </summary>
    public void Init(
        CharaCard.List? chara,
        int lv = -1,
        Action? onClick = null,
        Action? onLongPressInit = null,
        Action? onLongPress = null,
        bool IsNoUser = false,
        Action? iconLoaded = null,
        string tagName = "",
        int count = 0,
        int loadingCardId = -1
    )
    {
        Choose(chara?.card_id ?? 0, true, IsNoUser);
        Show(lv < 0 ? chara?.level ?? 0 : lv, chara?.image_no ?? 0, count, iconLoaded, tagName);
        SetActions(onClick, onLongPressInit, onLongPress);
    }

    public void Init(
        MemoryCard.List? memory,
        int lv = -1,
        Action? onClick = null,
        Action? onLongPressInit = null,
        Action? onLongPress = null,
        bool IsNoUser = false,
        Action? iconLoaded = null,
        string tagName = "",
        int count = 0,
        int loadingCardId = -1
    )
    {
        Choose(memory?.card_id ?? 0, false, IsNoUser);
        Show(lv < 0 ? memory?.level ?? 0 : lv, memory?.image_no ?? 0, count, iconLoaded, tagName);
        SetActions(onClick, onLongPressInit, onLongPress);
    }

    /// <summary>Shows the catalogue's card of either kind, as rewards do.</summary>
    public void InitCatalogue(int cardId, int lv = 0, int count = 0, Action? onClick = null, string tagName = "", int imageNo = 0)
    {
        Choose(cardId, CardFace.Find(cardId).IsChara, true);
        Show(lv, imageNo, count, null, tagName);
        SetActions(onClick, null, null);
    }

    void Choose(int id, bool isCharaCard, bool isCatalogue)
    {
        cardId = id;
        isChara = isCharaCard;
        isNoUser = isCatalogue;
        Face = CardFace.Find(cardId, isChara, isNoUser);
    }

    void Show(int lv, int imageId, int amount, Action? iconLoaded, string tagName)
    {
        level = lv;
        count = amount;
        // Showing the same card again must not blink through the placeholder.
        if (!Face.IsKnown)
            ResetImage();
        else if (image.Texture is { } shown && shown.Name == string.Format(CardLoader.assetSName, Face.Code, imageId))
            iconLoaded?.Invoke();
        else
            CardLoader.LoadCardSTexture(Face.Code, imageId, image, iconLoaded, imageDefault, tagName);
        ViewSetting();
    }

    void SetActions(Action? onClick, Action? onLongPressInit, Action? onLongPress)
    {
        if (onClick != null)
            SetButtonListener(button, onClick);
        if (onLongPressInit != null)
            SetButtonOnPressInitListener(button, onLongPressInit);
        if (onLongPress != null)
            SetButtonOnLongPressListener(button, onLongPress);
        button.Enabled = (onClick ?? onLongPressInit ?? onLongPress) != null;
    }

    /// <summary>Chooses what the face shows. Of level, total, date and progress the first that is asked for gets the status line.</summary>
    public void ViewSetting(
        bool isSin = true,
        bool isRare = true,
        bool isRank = true,
        bool isSkill = false,
        bool isLevel = true,
        bool isParam = false,
        bool isGetTime = false,
        bool isTree = false,
        bool useTeamDataSin = false,
        bool bMatchSin = false,
        bool isMovieStillMark = true
    )
    {
        Face = CardFace.Find(cardId, isChara, isNoUser);
        ShowMarks(isSin, isRare, isMovieStillMark);
        ShowGlow(isRare && Face.IsURPlus);
        SetNewMark(Face.IsNew);
        SetRankMark(isRank);
        if (isRank)
            ShowStars(Face.Rarity, Face.Rank, CardInfoStarUI.starSize.s);
        CardMarks.Show(skillImage1, isSkill ? CardMarks.FirstSkill(Face) : null);
        CardMarks.Show(skillImage2, isSkill ? CardMarks.SecondSkill(Face) : null);
        countObj.Active = count >= 1;
        if (count >= 1)
            countNumText.Value = LocalizeManager.Format("ITEM_GET_TEXT", count).Trim();
        goMatchEffect.Active = bMatchSin;

        if (level > 0 && isLevel)
            SetLv(level);
        else if (isParam && useTeamDataSin)
            ShowStatus(statusText_StageSin, $"{Face.Data?.totalParam_useTeamDataSin ?? 0:#,0}");
        else if (isParam)
            ShowStatus(statusText, $"{Face.Data?.totalParam ?? 0:#,0}");
        else if (isGetTime)
            ShowStatus(dateText, Face.DateText);
        else if (isTree)
            ShowStatus(statusText, LocalizeManager.Format("CONTACTS_ENHANCE_PROGRESS_NUM", Face.Progress));
        else
            ShowStatus(null, "");
    }

    public void SetLv(int lv) => ShowStatus(statusText, LocalizeManager.Format("BATTLE_RESULT_LV", $"{lv:#,0}"));

    public void SetImage(string? code, int imageId)
    {
        if (!string.IsNullOrEmpty(code))
            CardLoader.LoadCardSTexture(code, imageId, image, null, imageDefault);
    }

    public void SetNewMark(bool isNew) => newObj.Active = isNew;

    public void SetRankMark(bool isRank) => SetActive(starRoot, isRank);

    void ShowStatus(Text? line, string text)
    {
        statusText.Node.Active = line == statusText;
        statusText_StageSin.Node.Active = line == statusText_StageSin;
        dateObj.Active = line == dateText;
        SetText(line, text);
        if (starRoot.Exists())
            starRoot.AnchoredPosition = starRoot.AnchoredPosition with { Y = line == null ? starsLow : starsHigh };
    }
}
