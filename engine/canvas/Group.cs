namespace Engine;

/// <summary>Fades and switches all below its node together.</summary>
public sealed class Group : Component
{
    [Field]
    internal float alpha = 1;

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
