namespace KITRA.Adv.Commands;

using KITRA.SceneTouch.UI;
using KITRA.Util.Still;

/// <summary>A line over a still, whose person may move the lips to it.</summary>
public sealed class StillText : Speech
{
    int charaNo;
    bool bLip;

    AnimatedStill? Lips => bLip ? Setting.moveStill?.StillChara : null;

    public override void SetCommand(Command cmd)
    {
        var id = ArgNext(cmd);
        bLip = ArgNextBool(cmd);
        ReadLine(cmd);
        charaNo = chapterData.character.Get(id)?.charaNo ?? ToInt(id) ?? 0;
    }

    public override IEnumerator Exec() => Speak(charaNo, findsThoughts: false);

    protected override IEnumerator Prepare(int lineIndex)
    {
        yield break;
    }

    protected override void DressBox()
    {
        main.Message.SetSpeaker(charaNo);
        main.Message.SetFrameType(FrameType.StageDirection, TouchMessageBoxUI.SpriteKind.Center);
    }

    protected override void OnPageStart()
    {
        if (Lips is not { } skeleton)
            return;
        StillUtil.SetAnimation(skeleton, StillUtil.AnimationKind.Lip, true);
        main.StartStillLipCheck(skeleton, voiceId);
    }

    protected override void OnPageFinish() => main.SetStillTextFinish();
}
