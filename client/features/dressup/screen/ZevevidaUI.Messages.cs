namespace KITRA.SceneZevevida.UI;

using KITRA.SceneTouch.UI;

public sealed partial class ZevevidaUI
{
    const float TimeForCloseMsgWid = 2;
    const int LineCountMessageBox = 3;

    public required TouchMessageBoxUI messageBox;

    /// <summary>A tap that has not turned a page yet.</summary>
    bool isTapScreen;
    Routine? drawMessageProc;

    void InitializeMessageBox()
    {
        messageBox.Initialize();
        messageBox.Node.Active = false;
        messageBox.IsPlayMessageSound = false;
        messageBox.MessageLineCount = LineCountMessageBox;
        messageBox.buttonMessageAction = () => isTapScreen = true;
        messageBox.IsTouch = TakeTap;
    }

    bool TakeTap()
    {
        var wasTapped = isTapScreen;
        isTapScreen = false;
        return wasTapped;
    }

    public static void SetCharacterName(string name)
    {
        instance?.messageBox.DrawName = name;
        instance?.messageBox.SetPlateOf(ZevevidaSystem.CharacterType);
    }

    public static void PlayMessages(string[] msgs)
    {
        if (instance is not { messageBox: { } box } view)
            return;
        view.HideMessage();
        box.ResetMessage();
        box.ResetDrawMessages();
        box.DrawMessages = msgs;
        view.drawMessageProc = view.StartRoutine(view.DrawMessage(box));
    }

    public static void StopDrawMessageProc() => instance?.HideMessage();

    void HideMessage()
    {
        drawMessageProc?.Stop();
        messageBox.Node.Active = false;
    }

    IEnumerator DrawMessage(TouchMessageBoxUI box)
    {
        SetActive(box, true);
        box.StartRoutine(box.FadeInMessageBox(1));
        yield return null;
        yield return box.DrawMessageProc(true, [() => isTapScreen = false]);
        yield return Wait.Seconds(TimeForCloseMsgWid);
        yield return Wait.While(Sound.Manager.isPlayVoice);
        Character.Character.RelaxFace();
        yield return box.FadeOutMessageBox(1);
        SetActive(box, false);
    }
}
