namespace Engine;

/// <summary>Fades and switches all below its node together.</summary>
public sealed class Group : Component
{
    [Field]
    internal float alpha = 1;

    /// <summary>While it fades, what lies behind something in it doesn't shine through. This costs a layer of its own.</summary>
    [Field]
    internal bool asOnePicture;

    [Field]
    internal bool interactable = true,
        blocksTouches = true;

    public float Alpha
    {
        get => alpha;
        set => alpha = Math.Clamp(value, 0, 1);
    }
    public bool Interactable
    {
        get => interactable;
        set => interactable = value;
    }
    public bool BlocksTouches
    {
        get => blocksTouches;
        set => blocksTouches = value;
    }
}
