namespace KITRA.Shop.UI;

using KITRA.Network.Response;
using MasterLineup = KITRA.Network.Response.MasterShop.List.Lineup;

// The cell's pictures: the goods, the characters that a support item helps, and the background.
public sealed partial class ProductUI
{
    public Picture? baseImage;
    public required RawPicture itemIconImage;

    /// <summary>Takes the icon of a card fragment or a collection, in place of the picture.</summary>
    public Node? parentCardParts;

    /// <summary>The first icon of its row.</summary>
    public CharaIconUI? charaIconUI;

    void SetPicture(MasterLineup master)
    {
        var product = master.GetProductImagePath(false);
        if (master.IsCardPartsReward())
            RewardIcons.AddItem(parentCardParts, master.reward_item[0].item_id);
        else if (master.IsCollectionReward())
            RewardIcons.AddCollection(parentCardParts, master.reward_collection[0].collection_id);
        else if (lineup == null || lineup.IsSet())
            LoadImage(product);
        else if (ItemData?.ItemType == (int)ItemType.RurerEdev)
            LoadImage(
                master.GetProductImagePath(true),
                master.GetRurerEdevImagePath(lineup.GetRewardCount((int)ItemType.RurerEdev))
            );
        else if (!lineup.IsPrulal())
            LoadImage(product);
        else if (master.image == "")
            LoadImage(master.GetProductPrulalImagePath(), product);
        else
            LoadImage(product, master.GetProductPrulalImagePath());
    }

    void LoadImage(string? iconPath, string? nextIconPath = null) =>
        Utility.LoadImage(
            iconPath,
            itemIconImage,
            onMissing: string.IsNullOrEmpty(nextIconPath) ? null : () => LoadImage(nextIconPath),
            tag: Utility.kGeneralImageTag
        );

    void SetCharaIcons(MasterLineup master, bool isActiveCharaImage)
    {
        if (charaIconUI?.Node.Parent is not { } row)
            return;
        var itemId = master.reward_item.FirstOrDefault()?.item_id;
        var characters = (ResponseCache.MetaGetData?.master_support_item.list ?? [])
            .Where(support => isActiveCharaImage && support.item_id == itemId)
            .Select(support => ResponseCache.GetMasterCharacterFromId(support.character_id))
            .OfType<MasterCharacter.List>()
            .ToArray();
        row.Active = characters.Length > 0;
        for (var i = 0; i < characters.Length; i++)
            (i == 0 ? charaIconUI : Instantiate(charaIconUI, row))?.Init(characters[i]);
    }

    /// <summary>The template's name tells whether the cell is an upright one or a wide one.</summary>
    void SetBackground(MasterLineup master)
    {
        var shape = Node.Name.Contains("Item_Bar_L") ? "large" : "small";
        var look = (ShopLineupBackgroundType)master.background_type switch
        {
            ShopLineupBackgroundType.Sale => "sale",
            ShopLineupBackgroundType.RainbowPsyllium => "rainbow",
            _ => master.IsVipProduct() ? "vip" : null,
        };
        if (look != null)
            SetSprite(baseImage, Assets.Sprite($"shop/cell-{shape}-{look}"));
    }
}
