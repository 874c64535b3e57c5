namespace KITRA.Adv.Commands;

/// <summary>Ends a looping action of the still.</summary>
public sealed class StillAnimEndLoop : Base
{
    public override IEnumerator Exec()
    {
        StillAnim.Play(Setting.moveStill?.StillChara, "", true);
        yield break;
    }
}
