namespace KITRA.ScenePost.UI;

using VemraUtil.Emote;

/// <summary>Jaspin and his box, beside the lists.</summary>
public sealed class Postman : Component
{
    const string Portrait = "portraits/jaspin";

    public required LayeredCharacter person;
    public required ClipPlayer letters;

    protected override IEnumerator? OnFirstFrame() => Appear();

    IEnumerator Appear()
    {
        yield return EmotePlayerBase.LoadAsyncEmoteCharacterData(person, Portrait, null);
        EmotePlayerBase.PlayMainTimeLine(person, "smile", 1, true);
        EmotePlayerBase.PlayDiffTimeLine(person, EmotePlayerBase.DefaultWaitMotion, 1, true);
    }

    public void ShowLetters(bool hasPresents) => letters.Node.Active = hasPresents;

    /// <summary>Something was taken out of the box.</summary>
    public void HandOver()
    {
        letters.Play("Wiggle");
        EmotePlayerBase.PlayDiffTimeLine(person, "nod", 2, true);
    }
}
