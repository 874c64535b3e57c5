namespace KITRA.Network.Response;

/// <summary>So many pieces of an item as part of a reward.</summary>
public class RewardItem
{
    public int item_id,
        count;
}

/// <summary>A dress-up entry as part of a reward.</summary>
public class RewardCollection
{
    public int collection_id;
}
