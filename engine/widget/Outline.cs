namespace Engine;

/// <summary>A rim around the picture or text on its node, while it is enabled.</summary>
public sealed class Outline : Component
{
    [Field]
    internal Color color = Color.White;

    [Field]
    internal float width = 3;

    public Color Color
    {
        get => color;
        set
        {
            color = value;
            Apply(IsActive);
        }
    }
    public float Width
    {
        get => width;
        set
        {
            width = value;
            Apply(IsActive);
        }
    }

    protected internal override void OnEnable() => Apply(true);

    protected internal override void OnDisable() => Apply(false);

    void Apply(bool on)
    {
        if (Node == null)
            return;
        var shown = on ? color : Color.Clear;
        if (Node.Get<Picture>() is { } picture)
        {
            picture.OutlineColor = shown;
            picture.OutlineWidth = width;
        }
        else if (Node.Get<Text>() is { } text)
        {
            text.OutlineColor = shown;
            text.OutlineWidth = width;
        }
    }
}
