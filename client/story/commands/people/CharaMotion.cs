namespace KITRA.Adv.Commands;

/// <summary>Plays "face/gesture/posture/arm"; before a "text" row it waits for that line.</summary>
public sealed class CharaMotion : Base
{
    string id = "",
        face = "",
        gesture = "",
        posture = "",
        arm = "";

    public override void SetCommand(Command cmd)
    {
        id = ArgNext(cmd);
        var parts = ArgNext(cmd).Split('/');
        string Part(int index) => parts.ElementAtOrDefault(index) ?? "";
        face = Part(0);
        gesture = Part(1);
        posture = Part(2);
        arm = Part(3);
        if (characterManager == null || chapterData.character.Get(id) is not { } data)
            return;
        data.faceMotionName = face;
        data.gestureMotionName = gesture;
        data.postureMotionName = posture;
        data.arm = arm;
    }

    public override IEnumerator Exec()
    {
        if (main.script?.NextCommand?.commandName != "text")
            characterManager?.PlayMotion(id, face, gesture, posture, arm);
        yield break;
    }
}
