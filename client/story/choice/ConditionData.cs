namespace KITRA.Adv.Select;

/// <summary>A condition on an answer. "I" and the item type of gems make it a price; others have no effect.</summary>
public sealed record ConditionData(string name, int num, bool bAd)
{
    public bool IsPurchase => name == $"I{(int)ItemType.RurerEdev}";
}
