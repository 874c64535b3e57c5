namespace KITRA.SceneContacts;

/// <summary>Toggles of which several may be on. Toggle i stands for value i; toggle 0 means all, and is on when no other is.</summary>
public sealed class FilterRow : UIBase
{
    public List<Toggle> toggles = [];

    /// <summary>Empty for all.</summary>
    public int[] Values => [.. Enumerable.Range(1, toggles.Count - 1).Where(value => toggles[value].Value)];

    public void Show(int[] values)
    {
        for (var i = 0; i < toggles.Count; i++)
            toggles[i].SetSilently(i == 0 ? values.Length == 0 : values.Contains(i));
    }

    protected override void OnCreate()
    {
        foreach (var toggle in toggles)
            SetToggleListener(toggle, _ => ClickFilterBtn(isAll: toggle == toggles[0]));
    }

    void ClickFilterBtn(bool isAll)
    {
        SePlayer.PlaySE(SeId.Select, false);
        Show(isAll ? [] : Values);
    }
}
