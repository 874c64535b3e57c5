/*
 * Two result dialogs, each filled by one call of Set, which plays its sound and draws the card.
 * The skill dialog gets both levels from its caller, while the item dialog gets only the gain and
 * reads the present total itself. The gain must therefore be in the stored total before Set runs.
 */
namespace KITRA.SceneContacts;

using KITRA.CardCutin;
using KITRA.Common.Card;
using KITRA.Common.Item;

/// <summary>A composed card that the player already had has raised its skill.</summary>
public sealed class ContactsLevelUpSkillModal : ContactsDialog
{
    public required CardLUI cardLUI;
    public required CardCutinSkillInfo skill;

    protected override SeId CloseSound => SeId.Select;

    public void Set(AnyCard card, int oldLevel, int newLevel)
    {
        SePlayer.PlaySE(SeId.CardDuplicateLvUp, false);
        card.ShowIn(cardLUI);
        skill.Init(card.Face, oldLevel, newLevel);
    }
}

/// <summary>A composed card whose skill was at its top has turned into items.</summary>
public sealed class ContactsItemChangeModal : ContactsDialog
{
    public required CardLUI cardLUI;
    public required ItemSUI itemIcon;
    public required Text infoText,
        itemNum_before,
        itemNum_after;

    protected override SeId CloseSound => SeId.Select;

    public void Set(int item_id, int upNum, AnyCard card)
    {
        SePlayer.PlaySE(SeId.CardDuplicateSand, false);
        var total = ItemDataManager.TotalCountByItemId(item_id);
        card.ShowIn(cardLUI);
        itemIcon.IsEnableViewItemInfo = false;
        itemIcon.Init(item_id, upNum);
        infoText.Value = LocalizeManager.Format("CONTACTS_ITEM_CHANGE_INFO", CountText.Title(item_id, upNum), $"{upNum:#,0}");
        // Works backwards from the total: 1,500 now with 300 gained shows 1,200 before.
        itemNum_before.Value = $"{total - upNum:#,0}";
        itemNum_after.Value = $"{total:#,0}";
    }
}
