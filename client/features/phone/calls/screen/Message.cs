namespace KITRA.Phone;

using KITRA.SceneTouch.UI;

/// <summary>A speech bubble of the call screen.</summary>
public sealed class Message : UIBase
{
    const float FadeSeconds = .14f;

    public required TouchMessageBoxUI messageBox;
    public required ClipPlayer anmAppear;
    public required Node goNext;
    public Node? goSoundWaveOn,
        goSoundWaveOff;

    Adv.Message? advMessage;

    public void Init(Adv.Main main)
    {
        DeleteAdvMessage();
        advMessage = new(main, messageBox);
    }

    public void DeleteAdvMessage()
    {
        advMessage?.Destroy();
        advMessage = null;
    }

    /// <summary>Types a line and waits for the player. The line stays until the next, so that it can be read beside the answers.</summary>
    public IEnumerator StartMessage(string text, bool bNextSelect, bool bPlayTapSe)
    {
        Tween.Of(Node, TweenKind.Alpha)?.Stop();
        Node.Active = true;
        anmAppear.Stop();
        anmAppear.Play();
        messageBox.IsPlayMessageSound = false;
        yield return advMessage?.PlayMessage("", text, null, null, true, bNextSelect, bPlayTapSe, false);
    }

    /// <summary>Somebody else speaks.</summary>
    public void Leave()
    {
        if (!Node.ActiveInTree)
            return;
        anmAppear.Stop();
        Tween.FadeAway(Node, FadeSeconds);
    }

    protected override void OnFrame()
    {
        var isSpeaking = Sound.Manager.isPlayVoice() || messageBox is { IsMessaging: true };
        SetActive(goSoundWaveOn, isSpeaking);
        SetActive(goSoundWaveOff, !isSpeaking);
    }
}
