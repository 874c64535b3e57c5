/*
 * Builds one button and one small icon for each event and keeps them as pairs in entries. A ticker
 * in OnFrame has each button renew its time, copies the answer to its icon, and hides the whole
 * folder when no event is left. Opening plays a clip and registers OnCloseButton as the back
 * action. Closing clears isOpen first, plays the closing clip and ends in Shut, which is also the
 * direct way to close without animation.
 */
namespace KITRA.SceneQuest.UI;

using global::Common.Modal;
using KITRA.Launcher;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.UI.Event;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>The folder of running events on the map: small icons while closed, a button for each event while open.</summary>
public sealed class EventButtonControlUI : UIBase
{
    const int MaxEvents = 4;

    public required Modal.Button folderButton;
    public required Modal.Button blackBaseButton;

    /// <summary>Of the open folder, which is a dialog.</summary>
    public required ModalBlur modalBlur;
    public required ClipPlayer anim;
    public required RawPicture smallIconTemplate;
    public required EventButtonUI buttonTemplate;

    readonly List<(EventButtonUI Button, Node SmallIcon)> entries = [];
    SecondTicker ticker;
    bool isOpen;

    public void Initialize()
    {
        folderButton.OnTap(OnEventButton);
        blackBaseButton.OnTap(OnCloseButton);
        // Icons are built only while entries is empty, so a second call adds no duplicates. While
        // events are locked the list stays empty, and UpdateNowExistEventIconNum then hides the
        // folder.
        var icons = EventCalls.IsUnlocked && entries.Count == 0 ? Launcher.GetEventIcons(false, true, false) : [];
        // OfType drops icons whose event is not found before Take counts, so they use up none of
        // the four places.
        foreach (
            var data in icons.Select(icon => EventDataManager.GetByEventID(icon.EventID)).OfType<EventData>().Take(MaxEvents)
        )
        {
            var button = Instantiate(buttonTemplate, buttonTemplate.Node.Parent)!;
            var smallIcon = Instantiate(smallIconTemplate, smallIconTemplate.Node.Parent)!;
            button.Node.Name = $"Event{data.EventId}";
            button.Initialize(data, OnCloseButton);
            AppIconCreator.SetTexture(smallIcon, data.EventId, null);
            entries.Add((button, smallIcon.Node));
        }
        // A single event has the whole folder to itself.
        if (entries.Count == 1)
            entries[0].SmallIcon.Scale = new(2, 2);
        UpdateNowExistEventIconNum();
    }

    public void UpdateBadgeInfo() => entries.ForEach(entry => entry.Button.UpdateBadgeInfo());

    /// <summary>
    /// The folder closes only once the returned enumerator is first advanced, not at the call
    /// itself.
    /// </summary>
    public IEnumerator CloseAnim_AnimSkip()
    {
        Shut();
        yield break;
    }

    protected override void OnFrame()
    {
        if (ticker.Tick() && entries.Count > 0)
            UpdateNowExistEventIconNum();
    }

    protected override void OnDisable() => Shut();

    void UpdateNowExistEventIconNum()
    {
        var isAnyLeft = false;
        foreach (var (button, smallIcon) in entries)
        {
            // The button is asked on each pass, even after one event was found to be left, because
            // the call also rewrites its time text.
            smallIcon.Active = button.UpdateEventDateTime();
            isAnyLeft |= smallIcon.Active;
        }
        Node.Active = isAnyLeft;
    }

    void OnEventButton()
    {
        if (!isOpen)
            OpenAnim();
    }

    void OpenAnim()
    {
        isOpen = true;
        // Stops a closing animation that is still running; otherwise its final Shut would hide the
        // folder just opened.
        StopAllRoutines();
        modalBlur.Node.Active = true;
        UpdateBadgeInfo();
        anim.Play("Event_Wid_In");
        BackButtonManager.SetBackAction(OnCloseButton);
    }

    void OnCloseButton()
    {
        if (isOpen)
            StartRoutine(CloseAnim());
    }

    IEnumerator CloseAnim()
    {
        // Cleared before the clip, so that a second tap on close starts no second animation and
        // the folder can be reopened meanwhile.
        isOpen = false;
        BackButtonManager.DelItemBackAction(OnCloseButton);
        modalBlur.Close();
        yield return anim.PlayThrough("Event_Wid_Out");
        Shut();
    }

    void Shut()
    {
        isOpen = false;
        modalBlur.Node.Active = false;
        // Shut also runs from OnDisable, so the manager's existence is checked before it is used.
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(OnCloseButton);
    }
}
