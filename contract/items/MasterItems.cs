namespace KITRA.Network.Response;

/// <summary>Every item.</summary>
public class MasterItem : PlainTable<MasterItem.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_item";
        int IMaster.Key => item_id;

        public int item_id;
        public string item_code = "";
        public int item_type;
        public string title = "",
            detail = "";

        public ItemType Type => (ItemType)item_type;
        public string ItemIconPath => $"IconItem/icon_item_{item_code}";
        public string PluralItemIconPath => $"IconItem/icon_item_{item_code}_1";
        public string ItemHeaderIconPath => $"IconItemH/icon_item_H_{item_code}";
    }
}

/// <summary>Which items of free currency were paid for.</summary>
public class MasterCoin : PlainTable<MasterCoin.List>
{
    public class List
    {
        public int item_id,
            is_paid;
    }
}

/// <summary>Which items of premium currency were paid for.</summary>
public class MasterDebitCard : PlainTable<MasterDebitCard.List>
{
    public class List
    {
        public int item_id,
            is_paid;
    }
}

/// <summary>Items that belong to an event.</summary>
public class MasterEventItem : PlainTable<MasterEventItem.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_event_item";
        int IMaster.Key => item_id;

        public int item_id,
            event_id;
    }
}

/// <summary>Gacha tickets.</summary>
public class MasterGachaItem : PlainTable<MasterGachaItem.List>
{
    public class List
    {
        public int item_id,
            type;
    }
}

/// <summary>Items that help in a battle.</summary>
public class MasterSupportItem : PlainTable<MasterSupportItem.List>
{
    public class List
    {
        public int item_id,
            character_id,
            is_event;
    }
}

/// <summary>Items that a character can be given.</summary>
public class MasterReactionItem : PlainTable<MasterReactionItem.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_reaction_item";
        int IMaster.Key => item_id;

        public int item_id,
            type,
            special_type,
            sort_no;
    }
}
