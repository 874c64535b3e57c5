namespace KITRA.SceneZevevida.UI.DressupMenu.MenuIcon;

/// <summary>The paper bubble that names an icon while it is held.</summary>
public sealed class TextBox : UIBase
{
    public required Text textItemName;

    public string Text
    {
        set => textItemName.Value = value;
    }
}

/// <summary>Makes name bubbles above the menu, where the list does not cut them off.</summary>
public sealed class TextBoxCreater : UIBase
{
    public required TextBox template;
    public required Node root;

    public static TextBoxCreater? Instance { get; private set; }

    protected override void OnCreate() => Instance ??= this;

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
        base.OnDestroy();
    }

    /// <summary>A bubble that would reach past the screen's side moves inwards.</summary>
    public TextBox? CreateTextBox(float world_pos_x, float world_pos_y, string text)
    {
        if (Instantiate(template, root) is not { } box)
            return null;
        box.Text = text;
        SetActive(box, true);
        var place = root.ToLocal(new(world_pos_x, world_pos_y));
        box.Node.AnchoredPosition = place with { X = Math.Min(place.X, (root.Width - box.Node.Width) / 2) };
        return box;
    }
}
