namespace Engine;

/// <summary>Shows one of several entries and, when tapped, all of them to choose from. An empty entry, for no choice yet, is not offered.</summary>
public class Dropdown : Control, IPointerClick
{
    [Field]
    internal List<string> entries = [];

    [Field]
    internal int value;

    [Field]
    internal Text? label;

    [Field]
    internal Node? list,
        row;

    readonly List<Node> rows = [];
    Node? cover;

    /// <summary>Told of each change, also by code.</summary>
    public Listeners<int> Changed { get; } = new();

    /// <summary>Index of the chosen entry.</summary>
    public int Value
    {
        get => value;
        set => Set(value, true);
    }
    public bool IsOpen => cover.Exists();

    /// <summary>Replaces the entries; the value stays within them.</summary>
    public void SetEntries(IEnumerable<string> texts)
    {
        Close();
        entries = [.. texts];
        Set(value, false);
    }

    void Set(int wanted, bool tells)
    {
        wanted = Math.Clamp(wanted, 0, Math.Max(0, entries.Count - 1));
        var changed = wanted != value;
        value = wanted;
        if (label.Exists())
            label.Value = value < entries.Count ? entries[value] : "";
        if (changed && tells)
            Changed.Invoke(value);
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (!IsInteractable)
            return;
        TellTapped(e);
        if (IsOpen)
            Close();
        else
            Open();
    }

    /// <summary>Shows the list: its row is the model for one entry.</summary>
    public void Open()
    {
        if (IsOpen || !list.Exists() || !row.Exists() || Node.RootCanvas is not { Node: var root })
            return;
        row.Active = false;
        for (var i = 0; i < entries.Count; i++)
            if (entries[i] != "")
                rows.Add(MakeRow(i));
        // It lies over everything else of its screen; a tap beside it or the back key closes it.
        cover = Node.Create($"{Node.Name} Cover", root);
        cover.AnchorMin = default;
        cover.AnchorMax = System.Numerics.Vector2.One;
        cover.SizeDelta = default;
        cover.Add<Canvas>().Order = short.MaxValue - 1;
        cover.Add<TouchArea>();
        var button = cover.Add<Button>();
        button.Motion = false;
        button.Clicked.Add(Close);
        list.Need<Canvas>().Order = short.MaxValue;
        list.Active = true;
        InputSystem.BackKeyFronts.Add(Close);
    }

    Node MakeRow(int index)
    {
        var copy = row!.Clone();
        if (copy.GetBelow<Text>() is { } text)
            text.Value = entries[index];
        if (copy.GetBelow<Toggle>() is { } toggle)
        {
            toggle.SetSilently(index == value);
            toggle.Changed.Add(_ => Choose(index));
        }
        else
            copy.Need<Button>().Clicked.Add(() => Choose(index));
        copy.Active = true;
        return copy;
    }

    void Choose(int index)
    {
        Close();
        Value = index;
    }

    public void Close()
    {
        InputSystem.BackKeyFronts.Remove(Close);
        cover?.Destroy();
        cover = null;
        foreach (var made in rows)
            made.Destroy();
        rows.Clear();
        if (list.Exists())
            list.Active = false;
    }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (list.Exists())
            list.Active = false;
        Set(value, false);
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Close();
    }
}
