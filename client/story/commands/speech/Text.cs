namespace KITRA.Adv.Commands;

using KITRA.SceneTouch.UI;

/// <summary>A character speaks, and comes on stage for it. An id without a record is a voice from off stage, or of somebody in the place's picture.</summary>
public sealed class Text : Speech
{
    string id = "",
        faceMotionId = "";
    Data.Character.Data? charaData;
    CharaDisplayPos seenAt;

    public override void SetCommand(Command cmd)
    {
        id = ArgNext(cmd);
        faceMotionId = ArgNext(cmd);
        ReadLine(cmd);
        seenAt = (CharaDisplayPos)ArgNextInt(cmd, (int)CharaDisplayPos.Invalid);
        charaData = chapterData.character.Get(id);
    }

    public override IEnumerator Exec() => Speak(charaData?.charaNo ?? 0);

    protected override IEnumerator Prepare(int lineIndex)
    {
        if (charaData is { } data && characterManager != null)
        {
            yield return characterManager.Load(id, data);
            if (main.IsCommandAbort)
                yield break;
            if (faceMotionId != "")
                data.faceMotionName = faceMotionId;
            characterManager.PlayMotion(id, data.faceMotionName, data.gestureMotionName, data.postureMotionName, data.arm);
            yield return characterManager.On(id, data);
        }
        characterManager?.SetSpeakers(id);
        // An emotion mark right after the line shows together with it.
        if (lineIndex == 0 && main.script?.NextCommand is { commandName: "chara_effect" } effect)
            yield return main.ExecuteCommand(effect, true, true);
    }

    protected override void DressBox()
    {
        // The compiler calls somebody who is not on stage "V" and the character's number.
        main.Message.SetSpeaker(charaData?.charaNo ?? ToInt(id.TrimStart('V')) ?? 0);
        if (charaData != null)
            main.Message.SetFrameType(frameType, charaData.displayPos);
        else if (seenAt != CharaDisplayPos.Invalid)
            main.Message.SetFrameType(frameType, seenAt);
        else
            main.Message.SetFrameType(frameType, TouchMessageBoxUI.SpriteKind.Outside);
    }

    protected override void OnPageStart() => characterManager?.StartAutoLipSync(id, voiceId);

    protected override void OnPageFinish() => characterManager?.MessageFinished(id);
}
