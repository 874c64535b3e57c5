namespace KITRA.Adv.Direction.Object;

using System.Numerics;

/// <summary>Shakes whoever stands at a place, or everybody.</summary>
public sealed class ShakeCharacter : Base
{
    public enum ShakeType
    {
        Vertical,
        Horizontal,
    }

    /// <summary>In the characters' own units.</summary>
    const float Reach = .05f;

    public ShakeType shakeType;

    readonly Dictionary<Node, Vector2> charas = [];

    protected override IEnumerator Run()
    {
        foreach (var character in main.PlaySetting.charaManager?.GetAll() ?? [])
            if (character.IsIn && (charaPos == CharaDisplayPos.Invalid || character.CurrentPos == charaPos))
                charas[character.Node] = new(character.Node.LocalPosition.X, character.Node.LocalPosition.Y);
        var offset = shakeType == ShakeType.Vertical ? new Vector2(0, Reach) : new Vector2(Reach, 0);
        for (var end = Clock.Time + time; Clock.Time < end; offset = -offset)
            yield return MoveAll(offset, .02f);
    }

    Tween? MoveAll(Vector2 offset, float seconds)
    {
        Tween? last = null;
        foreach (var (node, start) in charas)
            last = Tween.Move(node, start + offset, seconds);
        return last is { IsFinished: false } ? last : null;
    }

    protected override IEnumerator Undo()
    {
        MoveAll(Vector2.Zero, 0);
        yield break;
    }
}
