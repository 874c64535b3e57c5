namespace KITRA.SceneRevaziZivaz;

using KITRA.Common;
using KITRA.SceneHome;
using KITRA.SceneQuest.UI.Event;
using KITRA.Tutorial;

/// <summary>The strip of past events and the two panels that take turns in showing the selected one.</summary>
public sealed partial class RevaziZivazUI : UIBase
{
    public required Group screen;
    public required RevaziZivazTabWidUI view01;
    public required RevaziZivazTabWidUI view02;
    public required RevaziZivazConfirmModal revaziZivazConfirmModal;
    public required ScrollView scrollRect;
    public required RevaziZivazTabToggleUI tabTemplate;
    public required UIEventTrigger eventTrigger;
    public required KITRA.Modal.Button leftButton;
    public required KITRA.Modal.Button rightButton;
    public required KITRA.Modal.Button helpButton;
    public required Node emptyNote;

    readonly List<RevaziZivazTabToggleUI> tabs = [];
    int selected = -1;
    bool isFirstSelect;

    /// <summary>The present drag has already turned the page.</summary>
    bool bChecked;

    public int selectEventId => Front.Shown?.Id ?? 0;

    /// <summary>Without them the selected event's page would take its re-run for over.</summary>
    public bool HasFigures => Front.HasFigures;

    RevaziZivazTabWidUI Front => isFirstSelect ? view01 : view02;

    /// <summary>Ends when the first event's figures have come.</summary>
    public IEnumerator Init(int year, int eventId)
    {
        view01.Init(this);
        view02.Init(this);
        leftButton.OnTap(SelectLeft);
        rightButton.OnTap(SelectRight);
        helpButton.OnTap(() => StartRoutine(CreateTutorialModal(false)));
        eventTrigger.onBeginDrag = _ => bChecked = false;
        eventTrigger.onDrag = OnDrag;
        SetList(CreateFilter().Contains(year) ? year : 0, eventId);
        yield return Wait.While(() => Front.IsLoading);
    }

    public IEnumerator Reload()
    {
        Front.SetEventLoadData();
        yield return Wait.While(() => Front.IsLoading);
    }

    /// <summary>Opens the selected event's page over the app.</summary>
    public IEnumerator GoEvent()
    {
        if (EventDataManager.GetByEventID(selectEventId) is not { } data)
            yield break;
        yield return HomeSystem.OpenEventTopModalProc(data, () => SetCovered(false), false);
        SetCovered(EventTopModalSetting.IsOpenEventTopModal);
    }

    /// <summary>Stops drawing below a full-screen dialog; afterwards the figures are fetched anew.</summary>
    public void SetCovered(bool isCovered)
    {
        screen.Alpha = isCovered ? 0 : 1;
        if (!isCovered)
            Front.SetEventLoadData();
    }

    /// <summary>That event's re-run has begun.</summary>
    public void ChangeOpen(int eventId) => tabs.Find(tab => tab.Rerun.Id == eventId)?.Revival();

    public void OfferTutorial()
    {
        if (TutorialManager.IsTutorial(TutorialType.Revival, TutorialStep.Start))
            StartRoutine(CreateTutorialModal(true));
    }

    static IEnumerator CreateTutorialModal(bool isTutorial)
    {
        using (new Hold(Off.Notices))
            yield return TutorialManager.OpenModal(TutorialType.Revival, TutorialStep.Start, null, !isTutorial, true);
        if (isTutorial)
            TutorialManager.SetTutorialStep(TutorialType.Revival, TutorialStep.EndIntroTutorial, true);
    }

    void SetList(int year, int eventId)
    {
        SceneRevaziZivaz.year = year;
        ShowYear(year);
        tabs.ForEach(tab => tab.Node.Destroy());
        tabs.Clear();
        var listed = Rerun.Offered().FindAll(rerun => year == 0 || rerun.WasOpened || rerun.Year == year);
        foreach (var (i, rerun) in listed.Index())
        {
            var tab = Instantiate(tabTemplate, scrollRect.Content)!;
            tab.Node.Name = $"Show{rerun.Id}";
            ListEntrance.Show(tab.Node, i);
            tab.Init(rerun, () => SetEvent(i, i >= selected));
            tabs.Add(tab);
        }
        leftButton.Node.Active = tabs.Count > 1;
        rightButton.Node.Active = tabs.Count > 1;
        emptyNote.Active = tabs.Count == 0;
        FirstSelect(eventId);
    }

    /// <summary>Selects the first tab if that event is not listed.</summary>
    void FirstSelect(int eventId)
    {
        selected = -1;
        if (tabs.Count > 0)
            SetEvent(Math.Max(0, tabs.FindIndex(tab => tab.Rerun.Id == eventId)), true);
    }

    void SelectLeft() => Turn(-1);

    void SelectRight() => Turn(1);

    void Turn(int step)
    {
        if (tabs.Count > 1)
            SetEvent((selected + step + tabs.Count) % tabs.Count, step > 0);
    }

    void SetEvent(int index, bool isForward)
    {
        if (index == selected)
            return;
        selected = index;
        foreach (var (i, tab) in tabs.Index())
            tab.SetSelected(i == index);
        scrollRect.HorizontalPosition = index / Math.Max(1f, tabs.Count - 1);
        Front.SlideOut(isForward ? "Swipe_C_L" : "Swipe_C_R");
        isFirstSelect = !isFirstSelect;
        Front.SetEvent(tabs[index].Rerun, isForward ? "Swipe_R_C" : "Swipe_L_C");
    }

    void OnDrag(PointerEvent drag)
    {
        var direction = SwipeScrollRect.SwipeProc(drag);
        if (bChecked || direction == SwipeScrollRect.SwipeDir.None)
            return;
        bChecked = true;
        if (direction == SwipeScrollRect.SwipeDir.Left)
            SelectRight();
        else
            SelectLeft();
    }
}
