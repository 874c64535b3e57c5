namespace KITRA.Adv.Direction.Object;

/// <summary>An effect that is one clip.</summary>
public class ClipEffect : Base
{
    public required ClipPlayer anm;

    protected override IEnumerator Run()
    {
        yield return anm.Play();
    }
}
