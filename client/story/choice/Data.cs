namespace KITRA.Adv.Select;

using KITRA.Common;

/// <summary>One answer on offer.</summary>
public sealed class Data(Commands.ISelect command, Manager manager, List<ConditionData> conditions)
{
    public readonly Commands.ISelect cmd = command;

    public bool IsPurchase => conditions.Exists(condition => condition.IsPurchase);
    public int PurchaseCost => conditions.Where(condition => condition.IsPurchase).Sum(condition => condition.num);

    /// <summary>Taken before, also in an earlier play.</summary>
    public bool IsSelected => manager.IsSelect(cmd.CheckPoint);
    public bool IsPaid => manager.IsPaid(cmd.CheckPoint);

    /// <summary>The answer in the player's language.</summary>
    public string ShownText => Message.ReplaceName(MessageUtility.SplitByLanguage(cmd.Text));
}
