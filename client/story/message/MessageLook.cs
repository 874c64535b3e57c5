namespace KITRA.Adv;

/// <summary>What the story's message box adds to the shared one: the speaker's plate, centred narration, the jolt of a shout.</summary>
public sealed class MessageLook : UIBase
{
    const float DropSeconds = .12f;

    public required Picture plate;

    /// <summary>By character number; the first serves everybody else.</summary>
    public Sprite?[] plates = [];
    public required Text line;
    public required ClipPlayer jolt;

    /// <summary>The words, and whose they are.</summary>
    public required Group said;

    bool isSpoken;

    public void SetSpeaker(int charaNo)
    {
        isSpoken = charaNo != 0;
        plate.Sprite = plates.ElementAtOrDefault(charaNo) ?? plates.FirstOrDefault();
    }

    /// <param name="onGone">Not called if the next words come sooner.</param>
    public void DropLine(Action onGone)
    {
        if (said.Exists())
            Tween.Fade(said.Node, 0, DropSeconds).OnFinished(onGone);
    }

    public void ShowLine()
    {
        if (said.Exists())
            Tween.Fade(said.Node, 1, 0);
    }

    /// <summary>Over a card's picture people speak in the narration's frame; their words then begin below their name.</summary>
    public void SetFrame(FrameType frameType)
    {
        var isNarration = frameType == FrameType.StageDirection && !isSpoken;
        line.Align = isNarration ? TextAlign.Centre | TextAlign.Middle : TextAlign.Left | TextAlign.Top;
        if (frameType == FrameType.Shout)
            jolt.Play();
    }
}
