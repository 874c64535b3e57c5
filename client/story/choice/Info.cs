namespace KITRA.Adv.Select;

/// <summary>The block of answers being built.</summary>
public sealed class Info
{
    public enum SelectType
    {
        None,
        Text,
        Stamp,
        Time,
    }

    /// <summary>The rows of all answers taken in this play.</summary>
    readonly HashSet<int> selectedCmdIds = [];

    public SelectType Type { get; set; }
    public int ChoiceNumber { get; set; }
    public bool IsTutorialSkip { get; set; }

    /// <summary>The block returns until each of its answers has been taken.</summary>
    public bool IsNeedAll { get; set; }
    public List<Data> Datas { get; } = [];

    /// <summary>Conditions that wait for the next answer.</summary>
    public List<ConditionData> CurrentConditions { get; } = [];

    public bool IsAllSelected => !IsNeedAll || Datas.TrueForAll(data => selectedCmdIds.Contains(data.cmd.CommandId));
    public bool IsPurchaseNotSelected => Datas.Exists(data => data.IsPurchase && !data.IsPaid);

    public void Clear()
    {
        Type = SelectType.None;
        Datas.Clear();
        CurrentConditions.Clear();
    }

    public void AddCondition(string name, int num, bool bAd) => CurrentConditions.Add(new(name, num, bAd));

    public void AddSelectData(Commands.ISelect cmd, Manager manager)
    {
        Datas.Add(new(cmd, manager, [.. CurrentConditions]));
        CurrentConditions.Clear();
    }

    public void AddSelected(Data data) => selectedCmdIds.Add(data.cmd.CommandId);
}
