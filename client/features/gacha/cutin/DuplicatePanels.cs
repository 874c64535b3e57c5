/*
 * Fills the two panels that show what a duplicate card gave: its skills rising from one level to
 * another, or an item's count going up. The skill panel leaves the texts to its two SkillTile
 * fields and returns whether the first tile found a skill; the item panel writes its own texts and
 * loads its own icons.
 */
namespace KITRA.CardCutin;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Gacha.UI;

/// <summary>All skills of a card that one more of the same card raises; template "Gacha/SkillRise".</summary>
public sealed class CardCutinSkillInfo : UIBase
{
    public required SkillTile first,
        second;

    public bool Init(CardFace card, int prevLevel, int nextLevel)
    {
        // Only a character has two skills to show. For other cards the && skips ShowPassive here,
        // and their passive goes into the first tile instead.
        second.Node.Active = card.IsChara && second.ShowPassive(card, prevLevel, nextLevel);
        return card.IsChara
            ? first.ShowActive(card.Data as CardDataManager.CharaCardData, prevLevel, nextLevel)
            : first.ShowPassive(card, prevLevel, nextLevel);
    }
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
        // Index 0 is the side before and 1 the side after, so each list needs two entries. Going
        // from 3 to 5, the sentence above names 2 and the sides show 3 and 5.
        foreach (var (side, count) in new[] { prevCount, nextCount }.Index())
        {
            PictureRequest.Load(master.ItemHeaderIconPath, imageIcon[side]);
            SetText(textItemName[side], LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_NAME", master.title));
            SetText(textNum[side], LocalizeManager.Format("GACHA_CARDCUTIN_ITEMCHANGE_NUM", count));
        }
    }
}
