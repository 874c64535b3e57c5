namespace KITRA.SceneCardStory;

/// <summary>Two of a kind: the one that is shown, and a spare to slide in.</summary>
public sealed class DoubleBuffer<T>
{
    public readonly T[] Buffer = new T[2];

    public int Index { get; set; }
    public T Current => Buffer[Index];
    public T Back => Buffer[1 - Index];

    public void Swap() => Index = 1 - Index;
}
