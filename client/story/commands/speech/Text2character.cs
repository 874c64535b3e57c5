namespace KITRA.Adv.Commands;

using KITRA.SceneTouch.UI;

/// <summary>Two characters speak together.</summary>
public sealed class Text2character : Speech
{
    string[] ids = [];
    Data.Character.Data?[] charaDatas = [];

    public override void SetCommand(Command cmd)
    {
        ids = [ArgNext(cmd), ArgNext(cmd)];
        ReadLine(cmd);
        charaDatas = [.. ids.Select(chapterData.character.Get)];
    }

    public override IEnumerator Exec() => Speak(charaDatas[0]?.charaNo ?? 0);

    protected override IEnumerator Prepare(int lineIndex)
    {
        if (characterManager is { } stage)
        {
            var speakers = charaDatas.OfType<Data.Character.Data>().ToList();
            foreach (var data in speakers)
                yield return stage.Load(data.id, data);
            foreach (var entering in speakers.ConvertAll(data => stage.StartRoutine(stage.On(data.id, data))))
                yield return entering;
            stage.SetSpeakers(ids);
        }
    }

    protected override void DressBox()
    {
        main.Message.SetSpeaker(0);
        main.Message.SetFrameType(frameType, TouchMessageBoxUI.SpriteKind.Multi);
    }

    protected override void OnPageStart() => Array.ForEach(ids, id => characterManager?.StartAutoLipSync(id, voiceId));

    protected override void OnPageFinish() => Array.ForEach(ids, id => characterManager?.MessageFinished(id));
}
