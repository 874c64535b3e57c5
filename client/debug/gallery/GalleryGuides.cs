namespace KITRA.Debug;

using KITRA.Tutorial;

/// <summary>Walks through the guides as a screen would: arrow, message and shade first, then the pages.</summary>
public sealed class GalleryGuides : UIBase
{
    public required Engine.Button lesson,
        pages,
        help;
    public required Node lamp;

    protected override void OnCreate()
    {
        SetButtonListener(lesson, () => StartRoutine(Teach()));
        SetButtonListener(pages, () => StartRoutine(Explain(false)));
        SetButtonListener(help, () => StartRoutine(Explain(true)));
    }

    static IEnumerator Explain(bool isHelp)
    {
        yield return GalleryDownloads.Connect();
        yield return TutorialManager.OpenModal(Network.TutorialType.WeekQuest, TutorialStep.Start, null, isHelp);
    }

    IEnumerator Teach()
    {
        var isTapped = false;
        SetButtonListener(lamp.Get<Engine.Button>(), () => isTapped = true);
        TutorialManager.CreateArrowAndFilter(lamp, -8, 8);
        if (TutorialManager.CreateMessage(null) is { } message)
        {
            message.SetPos(Message.Position.Bottom);
            yield return message.Open("This is the lamp. Nothing starts before somebody lights it.");
            yield return Wait.Until(() => isTapped);
            yield return message.Close();
        }
        TutorialManager.RemoveAll();
    }

    protected override void OnDisable() => TutorialManager.RemoveAll();
}
