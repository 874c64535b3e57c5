namespace KITRA.SceneHome.UI.EventList;

using global::Common.Modal;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneHome.UI.NoticeWid;

/// <summary>An opened folder: its events as large icons, six to a page.</summary>
public sealed class EventListUI : UIBase
{
    const int pageMaxIcons = 6;

    public required Node eventFolderPagePrefab,
        contentRect;
    public required ClipPlayer animation;
    public required Button buttonVeil,
        button;
    public required Text textTitle;
    public required PageScroll scroll;
    public required PageLayoutUI pageLayout;

    /// <summary>All that is seen; hidden while the list is closed.</summary>
    public required Canvas canvas;
    public required ModalBlur modalBlur;

    readonly List<MenuIconBase> icons = [];
    readonly List<Node> pages = [];

    public static EventListUI? Instance { get; private set; }
    public List<MenuIconBase>? Icons => icons.Count > 0 ? icons : null;

    protected override void OnCreate()
    {
        Instance ??= this;
        scroll.pageChangedAction = index => pageLayout.SetPrevPage(index);
        pageLayout.OnSelect = index => scroll.TurnTo(index);
        SetButtonListener(button, OnClickClose);
        SetButtonListener(buttonVeil, OnClickClose);
    }

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
        base.OnDestroy();
    }

    static void OnClickClose()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        Close();
    }

    public static void Open(List<EventIconManager.EventIconData> eventDatas, string folderName) =>
        Instance?.StartRoutine(Instance.OpenProc(eventDatas, folderName));

    public static void Close() => Instance?.StartRoutine(Instance.CloseProc());

    IEnumerator OpenProc(List<EventIconManager.EventIconData> eventDatas, string folderName)
    {
        PhoneUIManager.Instance?.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;
        textTitle.Value = folderName;
        yield return CreateIcon(eventDatas);
        SePlayer.PlaySE(SeId.DecideSmall, false);
        OpenViewImmediate();
        if (HomeSystem.IsInHome)
            HomeSystem.ViewEventList = true;
        scroll.ResetScrollPos();
        yield return PlayWithoutInput("Folder_In");
    }

    IEnumerator CloseProc()
    {
        BackButtonManager.DelItemBackAction(Close);
        modalBlur.Close();
        yield return PlayWithoutInput("Folder_Out");
        if (HomeSystem.IsInHome)
        {
            HomeSystem.ViewEventList = false;
            // A return from an app into the open list has left both off.
            NoticeWidManager.Enable = true;
            NoticeWidManager.EnableNoticeToast = true;
        }
        CloseViewImmediate();
    }

    IEnumerator PlayWithoutInput(string clip)
    {
        if (!animation.Exists())
            yield break;
        animation.Stop();
        using (new Hold(Off.Taps))
            yield return animation.Play(clip);
    }

    public void OpenViewImmediate()
    {
        if (canvas is not { Node.Active: false })
            return;
        canvas.Node.Active = true;
        canvas.SetCanvasCamera();
        BackButtonManager.SetBackAction(Close);
    }

    public void CloseViewImmediate()
    {
        canvas.Node.Active = false;
        BackButtonManager.DelItemBackAction(Close);
    }

    public IEnumerator CreateIcon(List<EventIconManager.EventIconData> eventDatas)
    {
        foreach (var old in pages)
            old.Destroy();
        pages.Clear();
        icons.Clear();
        foreach (var events in eventDatas.Chunk(pageMaxIcons))
        {
            if (Instantiate(eventFolderPagePrefab, contentRect) is not { } page)
                yield break;
            page.AnchoredPosition = new(pages.Count * scroll.pageWidth, 0);
            SetActive(page, true);
            pages.Add(page);
            foreach (var data in events)
            {
                var icon = AppIconCreator.CreateAppIcon(
                    page,
                    AppIconCreator.IconType.ICON_SIZE_L,
                    HomeIcon.Event,
                    AppIconCreator.TexType.TEX_EVENT,
                    data.EventID,
                    false
                );
                if (icon == null)
                    continue;
                icon.EnableLongPress = false;
                icons.Add(icon);
            }
        }
        UpdateView();
        pageLayout.SetPageLayout(pages.Count < 2 ? 0 : pages.Count, 0);
        scroll.PageMax = pages.Count;
    }

    public void UpdateView() => icons.ForEach(icon => icon.UpdatePlayableInfo());

    public void ResetBadge() => icons.ForEach(icon => icon.ResetBadgeNum());
}
