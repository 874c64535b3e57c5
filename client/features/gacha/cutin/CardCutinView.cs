namespace KITRA.CardCutin;

using KITRA.CardCutin.Loader;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Gacha.Loader;
using VemraUtil.Scene;

/// <summary>The stage on which a card, scraps or an item arrive.</summary>
public sealed class CardCutinView : UIBase
{
    const int PlainStage = 1;

    public required Canvas canvas;
    public required CardCutinAnimation anim;
    public List<Node> bgRarityObjs = [];
    public List<Picture> imageSigns = [];
    public required Node objBgURPlus,
        objRarityURPlus,
        newMarkObj,
        cardObj,
        cardPartsObj,
        itemObj,
        countsObj,
        tapHint;
    public required Picture imageRarity,
        imageAttribute,
        imageOmenAttribute,
        imageGlow,
        imageFrame,
        imagePouchBack,
        imagePouchFront;
    public required RawPicture textureCutinShadow,
        textureCutinImage,
        textureCutinLight,
        imageItem;
    public required Text textCharaName,
        textCardName,
        textBeforeNum,
        textAfterNum;
    public required CardCutinSkillInfo skillLvupInfo;
    public required CardCutinItemInfo itemChangeInfo;
    public required CardPartsLUI cardPartsL;
    public required UIEventTrigger eventTrigger;

    /// <summary>What the seals of the drawn letters show, one sign a lot. What came without a letter has the sun on its seal.</summary>
    public string Signs { private get; set; } = "";

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, false);
        canvas.SetCanvasCamera();
    }

    protected override void OnDisable() => ShowArt(null);

    public void Init(CardCutinData card)
    {
        Begin(cardObj, card.Rarity, card.IsURPlus);
        CardMarks.Show(imageRarity, CardCutinLoader.GetRaritySprite(card.IsURPlus ? CardCutinLoader.URPlus : card.Rarity));
        CardMarks.Show(imageFrame, CardMarks.Frame("Gacha/get/frame-", card.Rarity));
        ShowArt(CardCutinLoader.GetCutInCardResource(card.CardCode, card.ImageId));
        ShowNames(card.CharaName, card.CardName, card.Sin);
        newMarkObj.Active = card.IsNew;
        if (card.IsSkillUP)
            card.IsSkillUP = skillLvupInfo.Init(card.Face, card.PrevSkillLV, card.NextSkillLV);
        itemChangeInfo.Init(card.ItemData, card.PrevCount, card.NextCount);
    }

    public void Init(CardPartsCutinData scraps)
    {
        BeginItem(cardPartsObj, scraps);
        var fragment = CardDataManager.GetCardFragmentByItemId(scraps.ItemData!.ItemId);
        cardPartsL.Init(fragment);
        ShowNames(CardFace.Of(fragment).CharaName, fragment.fragment_name, fragment.GoodSin());
    }

    public void Init(ItemCutinData item)
    {
        BeginItem(itemObj, item);
        var master = item.ItemData!.MasterData!;
        PictureRequest.Load(master.ItemIconPath, imageItem);
        ShowNames("", master.title, 0);
    }

    public void ShowSign(int lotIndex)
    {
        var sprite =
            lotIndex < Signs.Length ? GachaLoader.GetRuneTextSprite(Signs[lotIndex]) : Assets.Sprite("Gacha/table/sign-sun");
        imageSigns.ForEach(sign => sign.Sprite = sprite);
    }

    public void ShowTapHint() => tapHint.Active = true;

    /// <summary>Tints the light behind the emblem, which has its own colours.</summary>
    public void SetAttributeIconColor(int sinsType)
    {
        if (sinsType >= 1)
            imageGlow.Color = CardMarks.SinColor(sinsType);
    }

    void BeginItem(Node? group, CutinData entry)
    {
        Begin(group, PlainStage, false);
        var format = LocalizeManager.Get("GACHA_CARDCUTIN_ITEM_NUM");
        textBeforeNum.Value = string.Format(format, entry.PrevCount);
        textAfterNum.Value = string.Format(format, entry.NextCount);
    }

    void Begin(Node? group, int rarity, bool isURPlus)
    {
        foreach (var one in new[] { cardObj, cardPartsObj, itemObj })
            SetActive(one, one == group);
        foreach (var (index, stage) in bgRarityObjs.Index())
            stage.Active = index == Math.Max(rarity, PlainStage) - 1;
        var pouch = "Gacha/get/pouch-" + ((Network.Rarity)Math.Max(rarity, PlainStage)).ToString().ToLowerInvariant();
        imagePouchBack.Sprite = Assets.Sprite(pouch + "-back");
        imagePouchFront.Sprite = Assets.Sprite(pouch + "-front");
        objBgURPlus.Active = isURPlus;
        objRarityURPlus.Active = isURPlus;
        countsObj.Active = group != cardObj;
        imageRarity.Node.Active = false;
        newMarkObj.Active = false;
        skillLvupInfo.Node.Active = false;
        itemChangeInfo.Node.Active = false;
        tapHint.Active = false;
    }

    void ShowNames(string charaName, string cardName, int sin)
    {
        textCharaName.Node.Active = charaName != "";
        textCharaName.Value = charaName;
        textCardName.Value = cardName;
        imageGlow.Node.Active = sin >= 1;
        imageAttribute.Sprite = CardCutinLoader.GetAttributeSprite(sin) ?? Assets.Sprite("Gacha/mark-item");
        imageOmenAttribute.Sprite = imageAttribute.Sprite;
        SetAttributeIconColor(sin);
    }

    void ShowArt(Texture? art)
    {
        foreach (var layer in new[] { textureCutinShadow, textureCutinImage, textureCutinLight })
            SetTexture(layer, art);
    }
}
