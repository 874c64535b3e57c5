namespace KITRA.CardCutin;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Gacha.UI;

/// <summary>A card's skill before and after one more of the same card has raised it; template "Gacha/SkillRise".</summary>
public sealed class CardCutinSkillInfo : UIBase
{
    public required SkillTile before,
        after;

    public bool Init(CardFace card, int prevLevel, int nextLevel) =>
        before.ShowGrowing(card, prevLevel) && after.ShowGrowing(card, nextLevel);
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
        textInfo.Value = LocalizeManager.Format(
            "GACHA_CARDCUTIN_ITEMCHANGE_INFO",
            CountText.Title(master.title, nextCount - prevCount)
        );
        foreach (var (side, count) in new[] { prevCount, nextCount }.Index())
        {
            PictureRequest.Load(master.ItemHeaderIconPath, imageIcon[side]);
            SetText(textItemName[side], LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_NAME", master.title));
            SetText(textNum[side], LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_NUM", count));
        }
    }
}
