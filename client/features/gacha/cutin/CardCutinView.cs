namespace KITRA.CardCutin;

using Engine;
using KITRA.CardCutin.Loader;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Data;
using KITRA.Localize;
using VemraUtil.Scene;

/// <summary>The stage on which a card, scraps or an item arrive.</summary>
public sealed class CardCutinView : UIBase
{
    const int PlainStage = 1;

    public Canvas? canvas;
    public CardCutinAnimation anim = null!;
    public List<Node> bgRarityObjs = [];
    public Node? objBgURPlus,
        objRarityURPlus,
        newMarkObj,
        cardObj,
        cardPartsObj,
        itemObj,
        countsObj,
        tapHint;
    public Picture? imageRarity,
        imageAttribute,
        imageGlow,
        imageFrame,
        imagePouchBack,
        imagePouchFront;
    public RawPicture? textureCutinShadow,
        textureCutinImage,
        textureCutinLight,
        imageItem;
    public Text? textCharaName,
        textCardName,
        textBeforeNum,
        textAfterNum;
    public CardCutinSkillInfo skillLvupInfo = null!;
    public CardCutinItemInfo itemChangeInfo = null!;
    public CardPartsLUI? cardPartsL;
    public UIEventTrigger? eventTrigger;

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
        SetActive(newMarkObj, card.IsNew);
        if (card.IsSkillUP)
            card.IsSkillUP =
                card.CharaCardData != null
                    ? skillLvupInfo.Init(card.CharaCardData, card.PrevSkillLV, card.NextSkillLV)
                    : skillLvupInfo.Init(card.MemoryCardData, card.PrevSkillLV, card.NextSkillLV);
        itemChangeInfo.Init(card.ItemData, card.PrevCount, card.NextCount);
    }

    public void Init(CardPartsCutinData scraps)
    {
        BeginItem(cardPartsObj, scraps);
        var fragment = CardDataManager.GetCardFragmentByItemId(scraps.ItemData!.ItemId);
        cardPartsL?.Init(fragment);
        ShowNames(CardFace.Of(fragment).CharaName, fragment.fragment_name, fragment.GoodSin());
    }

    public void Init(ItemCutinData item)
    {
        BeginItem(itemObj, item);
        var master = item.ItemData!.MasterData!;
        PictureRequest.Load(master.ItemIconPath, imageItem);
        ShowNames("", master.title, 0);
    }

    public void ShowTapHint() => SetActive(tapHint, true);

    /// <summary>Tints the light behind the emblem, which has its own colours.</summary>
    public void SetAttributeIconColor(int sinsType)
    {
        if (sinsType >= 1)
            SetColor(imageGlow, CardMarks.SinColor(sinsType));
    }

    void BeginItem(Node? group, CutinData entry)
    {
        Begin(group, PlainStage, false);
        var format = LocalizeManager.Get("GACHA_CARDCUTIN_ITEM_NUM");
        SetText(textBeforeNum, string.Format(format, entry.PrevCount));
        SetText(textAfterNum, string.Format(format, entry.NextCount));
    }

    void Begin(Node? group, int rarity, bool isURPlus)
    {
        foreach (var one in new[] { cardObj, cardPartsObj, itemObj })
            SetActive(one, one == group);
        foreach (var (index, stage) in bgRarityObjs.Index())
            stage.Active = index == Math.Max(rarity, PlainStage) - 1;
        var pouch = "Gacha/get/pouch-" + ((Network.Rarity)Math.Max(rarity, PlainStage)).ToString().ToLowerInvariant();
        SetSprite(imagePouchBack, Assets.Sprite(pouch + "-back"));
        SetSprite(imagePouchFront, Assets.Sprite(pouch + "-front"));
        SetActive(objBgURPlus, isURPlus);
        SetActive(objRarityURPlus, isURPlus);
        SetActive(countsObj, group != cardObj);
        SetActive(imageRarity, false);
        SetActive(newMarkObj, false);
        SetActive(skillLvupInfo, false);
        SetActive(itemChangeInfo, false);
        SetActive(tapHint, false);
    }

    void ShowNames(string charaName, string cardName, int sin)
    {
        SetActive(textCharaName, charaName != "");
        SetText(textCharaName, charaName);
        SetText(textCardName, cardName);
        SetActive(imageGlow, sin >= 1);
        SetSprite(imageAttribute, CardCutinLoader.GetAttributeSprite(sin) ?? Assets.Sprite("Gacha/mark-item"));
        SetAttributeIconColor(sin);
    }

    void ShowArt(Texture? art)
    {
        foreach (var layer in new[] { textureCutinShadow, textureCutinImage, textureCutinLight })
            SetTexture(layer, art);
    }
}
