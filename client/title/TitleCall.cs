namespace KITRA.SceneTitle;

using Sound;
using VemraUtil.Emote;

/// <summary>One of the cast opens the evening: steps up, calls, and leaves the stage to the logo. A touch goes straight to the end.</summary>
public sealed class TitleCall : Component
{
    public string person = "",
        face = "smile",
        gesture = "";
    ClipPlayer? clips;
    bool isTouched;

    protected override IEnumerator? OnFirstFrame() => Perform();

    IEnumerator Perform()
    {
        isTouched = Input.IsReleased();
        var caller = Node.GetBelow<LayeredCharacter>();
        clips = Node.Need<ClipPlayer>();
        // The letters hang above the stage while the caller is being fetched.
        clips.Sample();
        yield return EmotePlayerBase.LoadAsyncEmoteCharacterData(caller, person, null);
        EmotePlayerBase.PlayMainTimeLine(caller, face, 1, true);
        EmotePlayerBase.PlayDiffTimeLine(caller, EmotePlayerBase.DefaultWaitMotion, 1, true);
        EmotePlayerBase.PlayDiffTimeLine(caller, gesture, 2, true);
        EmotePlayerBase.SetLipSynchInfo(caller, Manager.CurrentVoiceSource, null);
        clips.Play();
        yield return clips;
        EmotePlayerBase.UnLoadEmoteCharacterData(caller);
    }

    protected override void OnFrame()
    {
        // A touch counts from the first frame on, while the caller is still being fetched.
        isTouched |= Input.IsReleased();
        if (isTouched && clips is { Current: { } entrance })
            entrance.Time = entrance.Length;
    }

    /// <summary>A letter has come down.</summary>
    public void Land() => SePlayer.PlaySE(SeId.Select, false);

    /// <summary>The last one brings the lantern.</summary>
    public void Light() => SePlayer.PlaySE(SeId.DecideSmall, false);
}
