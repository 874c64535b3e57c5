namespace KITRA.LoginBonus.Message;

using KITRA.SceneTouch.UI;

/// <summary>Types a stamp card's lines into its message box.</summary>
public sealed class MessageController
{
    readonly TouchMessageBoxUI messageBox;

    public MessageController(TouchMessageBoxUI box)
    {
        messageBox = box;
        box.Initialize();
        box.IsPlayTapSound = false;
        box.Node.Active = false;
    }

    public void SetMessageBoxName(string name, int charaId)
    {
        messageBox.DrawName = name;
        messageBox.SetPlateOf(charaId);
    }

    public IEnumerator PlayMessageBoxFadeIn()
    {
        messageBox.Node.Active = true;
        messageBox.UpdateNameText();
        return messageBox.FadeInMessageBox(1);
    }

    /// <summary>Ends when the last text is typed out.</summary>
    public IEnumerator PlayMessage(string[] messages)
    {
        messageBox.ResetDrawMessages();
        messageBox.DrawMessages = messages;
        yield return null;
        yield return messageBox.DrawMessageProc(false);
    }
}
