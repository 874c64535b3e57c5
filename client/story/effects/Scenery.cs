namespace KITRA.Adv.Direction.Object;

/// <summary>Weather, smoke and other pictures that last until they are ended; they fade in and out.</summary>
public sealed class Scenery : Base
{
    const float FadeTime = .5f;

    protected override void Begin()
    {
        Tween.Fade(Node, 0, 0);
        Tween.Fade(Node, 1, FadeTime);
    }

    protected override IEnumerator Undo()
    {
        yield return Tween.Fade(Node, 0, FadeTime);
    }
}
