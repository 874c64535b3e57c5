namespace KITRA.Adv.Direction.Object;

using System.Collections;
using Engine;

/// <summary>An effect that is one clip.</summary>
public class ClipEffect : Base
{
    public required ClipPlayer anm;

    protected override IEnumerator Run()
    {
        yield return anm.Play();
    }
}
