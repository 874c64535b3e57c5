namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterShopLineupExtensions
{
    extension(MasterShop.List.Lineup row)
    {
        public bool isRurerEdev() =>
            !row.IsRewardsNullOrEmpty && row.reward_item.All(x => x.IsMatchItemType((int)ItemType.RurerEdev));

        public bool IsCardPartsReward() =>
            row.reward_item.Length == 1
            && row.reward_collection.Length == 0
            && row.reward_item[0].IsMatchItemType((int)ItemType.CardFragment);

        /// <summary>The player's record of the card scraps that it sells; null if it sells something else.</summary>
        public CardDataManager.CardFragmentData? Scraps =>
            row.IsCardPartsReward() ? CardDataManager.GetCardFragmentByItemId(row.reward_item[0].item_id) : null;

        /// <summary>The shelf it stands on: what restores battles lies with what helps in them.</summary>
        public int GetLineupItemType() =>
            row.IsRewardsNullOrEmpty ? 0
            : row.reward_item[0].GetItemType() is var type && type == (int)ItemType.BattleRecovery ? (int)ItemType.Cheering
            : type;

        public bool IsMatchByItemType(int itemType, bool isSet) =>
            !row.IsRewardsNullOrEmpty
            && (isSet || row.reward_item.Length == 1)
            && row.reward_item.Any(x => x.IsMatchItemType(itemType));

        public string? GetProductImagePath(bool bOnlyImage)
        {
            if (row.IsRewardsNullOrEmpty)
                return "";
            if (row.image != "")
                return row.ShopLineupImagePath;
            return bOnlyImage ? "" : row.reward_item[0].Master?.ItemIconPath;
        }

        public string? GetProductPrulalImagePath() =>
            row.IsRewardsNullOrEmpty ? "" : row.reward_item[0].Master?.PluralItemIconPath;

        public string GetRurerEdevImagePath(int count)
        {
            if (row.IsRewardsNullOrEmpty || row.reward_item[0].Master is not { item_type: (int)ItemType.RurerEdev } master)
                return "";
            return count <= (int)MasterShop.List.Lineup.RurerEdevThreshold.Gold
                ? master.ItemIconPath
                : $"{master.ItemIconPath}_{(count <= (int)MasterShop.List.Lineup.RurerEdevThreshold.Black ? 1 : 2)}";
        }
    }

    extension(MasterShop.List.Lineup.RewardItem row)
    {
        internal MasterItem.List? Master => ResponseCache.GetMasterItem(row.item_id);

        public int GetItemType() => row.Master?.item_type ?? 0;

        public bool IsMatchItemType(int itemType) => row.Master?.item_type == itemType;
    }
}
