namespace KITRA.Adv.Commands;

using KITRA.Util.Still;

/// <summary>Lets the person of the still do something.</summary>
public sealed class StillAnim : Base
{
    string animName = "";
    bool bLoop;

    public override void SetCommand(Command cmd)
    {
        animName = ArgNext(cmd);
        bLoop = ArgNextBool(cmd);
    }

    public override IEnumerator Exec()
    {
        Play(Setting.moveStill?.StillChara, animName, bLoop);
        yield break;
    }

    /// <summary>The idle loop follows a clip that does not loop, and stands in for one that is missing.</summary>
    internal static void Play(AnimatedStill? still, string animName, bool bLoop)
    {
        const StillUtil.AnimationKind idle = StillUtil.AnimationKind.Wait;
        if (animName == "" || StillUtil.SetAnimation(still, StillUtil.GetTrack(idle), animName, bLoop) == null)
            StillUtil.SetAnimation(still, idle, true);
        else if (!bLoop)
            StillUtil.AddAnimation(still, idle, true)?.MixTime = 0;
    }
}
