namespace KITRA.SceneQuest.UI;

/// <summary>The row of page dots, and the number of the team that is shown.</summary>
public sealed class UnitPageManagerUI : UIBase
{
    public required UnitPageUI pagePrefab;
    readonly Dictionary<int, UnitPageUI> unitPages = [];
    int unitMinNum;

    public int NowSelectUnitNo { get; private set; }

    /// <summary>Pages run up to unitMaxNum - 1; page 0, the recommended team, exists only before a battle.</summary>
    public void Initialize(int unitMaxNum, int selectUnitNo, bool isFromBattlePrepare)
    {
        unitMinNum = isFromBattlePrepare ? 0 : 1;
        for (var no = unitMinNum; no < unitMaxNum; no++)
        {
            unitPages[no] = Instantiate(pagePrefab, Node)!;
            SetActive(unitPages[no], true);
        }
        SetUnitPage(unitMinNum);
        SetUnitPage(selectUnitNo);
    }

    public void SelectRightUnit() => Step(1);

    public void SelectLeftUnit() => Step(-1);

    public void SetUnitPage(int unitNo)
    {
        if (!unitPages.ContainsKey(unitNo))
            return;
        NowSelectUnitNo = unitNo;
        foreach (var (no, dot) in unitPages)
            dot.SetPageOn = no == unitNo;
    }

    /// <summary>Wraps around at both ends.</summary>
    void Step(int dir)
    {
        if (unitPages.Count > 0)
            SetUnitPage(unitMinNum + (NowSelectUnitNo - unitMinNum + dir + unitPages.Count) % unitPages.Count);
    }
}
