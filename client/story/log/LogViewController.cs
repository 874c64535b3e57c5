namespace KITRA.Adv.Menu;

using VemraUtil.Animation;

/// <summary>The prompt book: everything said and answered in this play.</summary>
public sealed class LogViewController : UIBase
{
    public Color colorSelectSns,
        colorSelectAdv;
    public required AnimationInOut anmInOut;
    public required Modal.Button buttonClose;
    public required ScrollView scrollRect;
    public required Node transContent;
    public required LogListItem template;
    public required UIEventTrigger eventTrigger;

    /// <summary>Entries get their rows when the book is opened, so that reading costs nothing.</summary>
    readonly Queue<(LogType Type, string Name, string Text, bool FromStory)> unwritten = [];
    bool bOpen,
        bReturn;

    public void Add(LogType type, string name, string text, bool fromStory) => unwritten.Enqueue((type, name, text, fromStory));

    void WriteEntries()
    {
        while (unwritten.TryDequeue(out var entry) && Instantiate(template, transContent) is { } row)
        {
            row.Node.Active = true;
            row.Init(entry.Type, entry.Name, entry.Text);
            row.SetSelectColor(entry.FromStory ? colorSelectAdv : colorSelectSns);
        }
    }

    public void OnClickReturn() => bReturn = true;

    /// <summary>Shows the newest entries until the player closes the book.</summary>
    public IEnumerator Open()
    {
        if (bOpen)
            yield break;
        bOpen = true;
        bReturn = false;
        anmInOut.Node.Active = true;
        WriteEntries();
        buttonClose.SetButtonListener(OnClickReturn, false);
        SetEventTriggerOnClick(eventTrigger, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            OnClickReturn();
        });
        scrollRect.VerticalPosition = 0;
        BackButtonManager.SetBackAction(OnClickReturn);
        try
        {
            yield return anmInOut.In();
            yield return Wait.Until(() => bReturn);
            anmInOut.Node.Get<global::Common.Modal.ModalBlur>()?.Close();
            yield return anmInOut.Out();
        }
        finally
        {
            BackButtonManager.DelItemBackAction(OnClickReturn);
            anmInOut.Node.Active = false;
            bOpen = false;
        }
    }
}
