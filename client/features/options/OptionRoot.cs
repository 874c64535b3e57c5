namespace KITRA.Option;

using global::System.Collections;
using KITRA.Common.Header;
using KITRA.SceneHome.App;

/// <summary>The header and the stack of pages of the options app.</summary>
public sealed partial class OptionRoot : BehaviourBase
{
    public Canvas[] canvases = [];
    public ViewBase?[] viewObjs = [];
    public required TitleBase headerTitle;
    public required HeaderCommon headerCommon;
    public required DeskCat cat;
    readonly List<ViewBase> views = [];

    public Action? OnPrevApp { get; set; }
    public Action? OnHome { get; set; }

    /// <summary>Runs the dialogs' routines, which must outlast the root being hidden under another app.</summary>
    public BehaviourBase? DialogHost { get; set; }

    public void Prepare()
    {
        foreach (var canvas in canvases)
            canvas.SetCanvasCamera();
        headerCommon.SetHomeButton(() => OnHome?.Invoke(), true, false);
        HideViews();
        (PushView(ViewKind.Top, false) as TopView)?.SetButtons(OnClickButtonInTop);
    }

    public ViewBase? PushView(ViewKind kind, bool bImmediate)
    {
        if (viewObjs.ElementAtOrDefault((int)kind) is not { } view)
            return null;
        view.Node.Active = true;
        view.Init(this);
        view.OnReturn = PopView;
        if (views.Count > 0)
        {
            if (bImmediate)
                views[^1].Node.Active = false;
            else
                StartRoutine(views[^1].Out());
            StartRoutine(view.In(bImmediate));
        }
        views.Add(view);
        cat.Show(view.catPose, bImmediate);
        UpdateHeader();
        return view;
    }

    /// <summary>Goes back a page; the way back from a page that stands alone leaves the app.</summary>
    public void PopView()
    {
        if (views.Count < 2)
        {
            OnPrevApp?.Invoke();
            return;
        }
        StartRoutine(views[^1].Out());
        views.RemoveAt(views.Count - 1);
        StartRoutine(views[^1].In(false));
        cat.Show(views[^1].catPose);
        UpdateHeader();
    }

    /// <summary>Shows this page alone: the way back from it leaves the app.</summary>
    public ViewBase? SetView(ViewKind kind)
    {
        HideViews();
        return PushView(kind, true);
    }

    void RunDialog(IEnumerator routine) => (DialogHost ?? this).StartRoutine(routine);

    void HideViews()
    {
        views.Clear();
        foreach (var view in viewObjs)
            view?.Node.Active = false;
    }

    void UpdateHeader()
    {
        BackButtonManager.DelItemBackAction(PopView);
        headerTitle.SetTitle(LocalizeManager.Get(views[^1].ViewTitleLocalizeLabel));
        if (views.Count == 1)
        {
            headerTitle.SetBackAppMode(
                AppSceneManager.PrevSceneNameToLocalized(SceneId.SceneOption),
                () => OnPrevApp?.Invoke(),
                true
            );
            return;
        }
        headerTitle.SetScreenBackMode(PopView, true, LocalizeManager.Get(views[0].ViewTitleLocalizeLabel));
        BackButtonManager.SetBackAction(PopView);
    }

    protected override void OnEnable()
    {
        if (views.Count > 1)
            UpdateHeader();
    }
}
