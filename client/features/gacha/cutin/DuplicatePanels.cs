namespace KITRA.CardCutin;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Gacha.UI;

/// <summary>A card's skill before and after a duplicate raised it.</summary>
public sealed class CardCutinSkillInfo : UIBase
{
    public required SkillTile before,
        after;

    public bool Init(CardDataManager.CharaCardData? card, int prevLevel, int nextLevel) =>
        before.ShowActive(card, prevLevel) && after.ShowActive(card, nextLevel);

    public bool Init(CardDataManager.MemoryCardData? card, int prevLevel, int nextLevel) =>
        before.ShowPassive(CardFace.Of(card), prevLevel) && after.ShowPassive(CardFace.Of(card), nextLevel);
}

/// <summary>The item that a duplicate turned into, with its count before and after.</summary>
public sealed class CardCutinItemInfo : UIBase
{
    public required Text textInfo;
    public List<RawPicture> imageIcon = [];
    public List<Text> textNum = [],
        textItemName = [];

    public void Init(ItemDataManager.ItemData? data, int prevCount, int nextCount)
    {
        if (data?.MasterData is not { } master)
            return;
        textInfo.Value = LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_INFO", master.title);
        foreach (var (side, count) in new[] { prevCount, nextCount }.Index())
        {
            PictureRequest.Load(master.ItemHeaderIconPath, imageIcon[side]);
            SetText(textItemName[side], LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_NAME", master.title));
            SetText(textNum[side], LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_NUM", count));
        }
    }
}
