namespace KITRA.Tutorial;

using global::Common.Modal;
using KITRA.Common;
using KITRA.SceneQuest.UI;
using VemraUtil;
using VemraUtil.Animation;
using Button = KITRA.Modal.Button;

/// <summary>Explains something on pages of picture and text. At first it must be read to its end; as help it closes at any time.</summary>
public sealed class Modal : UIBase
{
    /// <summary>One page.</summary>
    public sealed class Data
    {
        public string imagePath = "",
            text = "";
    }

    public required UnitPageUI pagePrefab;
    public required Canvas canvas;
    public required ModalBlur modalBlur;
    public required UIEventTrigger eventTrigger;
    public required AnimationInOut anmInOut;
    public required RawPicture image;
    public required Text textSentence;
    public required Button buttonL,
        buttonR,
        buttonClose;
    public required Node goDefault,
        modalArea;

    List<Data> datas = [];
    readonly List<UnitPageUI> pages = [];
    readonly Dictionary<string, Texture> textures = [];
    int currentPage;
    bool isHelp,
        isUseHelp,
        isViewLastPage,
        isEnded;
    bool bChecked,
        bClick;

    /// <summary>What comes before the name of a page's picture.</summary>
    public string PictureFolder { get; set; } = "Tutorial/";

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        pagePrefab.Node.Active = false;
        eventTrigger.onDown = _ => bClick = true;
        eventTrigger.onClick = Click;
        eventTrigger.onBeginDrag = BeginDrag;
        eventTrigger.onDrag = Drag;
        eventTrigger.onEndDrag = EndDrag;
    }

    protected override void OnEnable() => IgnoreBackKey();

    /// <summary>Until the last page the key does nothing, instead of reaching what lies below.</summary>
    void IgnoreBackKey() => BackButtonManager.SetBackAction(IgnoreBackKey);

    void CloseAct()
    {
        TapSound.Ensure(SeId.Cancel);
        isEnded = true;
    }

    public IEnumerator Open(List<Data> datas, bool isHelp, bool isUseHelp)
    {
        this.isHelp = isHelp;
        this.isUseHelp = isUseHelp;
        isViewLastPage = false;
        isEnded = false;
        Init(datas);
        buttonClose.Init(LocalizeManager.Get("TUTORIAL_MODAL_CLOSE"), CloseAct);
        if (isHelp || datas.Count == 1)
            LetBackKeyClose();
        if (anmInOut.Exists())
            yield return anmInOut.In();
        while (!isEnded && this.Exists())
        {
            // Until "Got it" can be pressed, its keys turn the page.
            if (!isHelp && !isViewLastPage && Input.IsTapKeyPressed && !FocusRing.TakesTapKeys)
                TurnPage();
            yield return null;
        }
        if (modalBlur.Exists())
            modalBlur.Close();
        if (anmInOut.Exists())
            yield return anmInOut.Out();
    }

    void LetBackKeyClose() => BackButtonManager.SetBackAction(CloseAct);

    void Init(List<Data> datas)
    {
        this.datas = datas;
        foreach (var page in pages)
            page.Node.Destroy();
        pages.Clear();
        if (datas.Count > 1)
        {
            if (!isHelp && buttonClose.Exists())
                buttonClose.ButtonInteractable = false;
            buttonL.SetButtonListener(() => SetPage(currentPage - 1), false);
            buttonR.SetButtonListener(() => SetPage(currentPage + 1), false);
            foreach (var _ in datas)
                if (Instantiate(pagePrefab, pagePrefab.Node.Parent) is { } dot)
                {
                    SetActive(dot, true);
                    pages.Add(dot);
                }
        }
        // The first page is wanted first, and the latest request is served first.
        for (var i = datas.Count - 1; i >= 0; i--)
            LoadPicture(datas[i].imagePath);
        SetPage(0);
    }

    void LoadPicture(string path) =>
        GeneralImageManager.Load(
            PictureFolder + path,
            texture =>
            {
                if (texture == null || !this.Exists())
                    return;
                textures[path] = texture;
                if (currentPage < datas.Count && datas[currentPage].imagePath == path)
                    ShowPicture(texture);
            },
            GeneralImageManager.LoadType.LoadOrDownload,
            "",
            true,
            null
        );

    void ShowPicture(Texture? texture)
    {
        image.Texture = texture;
        image.Node.Active = texture != null;
        goDefault.Active = texture == null;
    }

    void SetPage(int page)
    {
        if ((uint)page >= (uint)datas.Count)
            return;
        currentPage = page;
        for (var i = 0; i < pages.Count; i++)
            pages[i].SetPageOn = i == page;
        buttonL.Node.Active = page > 0;
        buttonR.Node.Active = page + 1 < datas.Count;
        ShowPicture(textures.GetValueOrDefault(datas[page].imagePath));
        textSentence.Value = datas[page].text;
        if (page + 1 < datas.Count)
            return;
        isViewLastPage = true;
        if (isHelp)
            return;
        if (buttonClose.Exists())
            buttonClose.ButtonInteractable = true;
        LetBackKeyClose();
    }

    void TurnPage()
    {
        if (currentPage + 1 >= datas.Count)
            return;
        TapSound.Ensure(SeId.Select);
        SetPage(currentPage + 1);
    }

    // ---- gestures: a swipe or a tap on the page turns it, a touch outside may close

    bool CanCloseOutside => isHelp || isUseHelp && isViewLastPage;

    bool IsOutside(PointerEvent e) => modalArea.Exists() && !modalArea.Rect.Contains(modalArea.FromScreen(e.Position));

    void BeginDrag(PointerEvent e)
    {
        bChecked = false;
        bClick = false;
    }

    void Drag(PointerEvent e)
    {
        if (bChecked)
            return;
        var way = SwipeScrollRect.SwipeProc(e);
        if (way == SwipeScrollRect.SwipeDir.None)
            return;
        SetPage(currentPage + (way == SwipeScrollRect.SwipeDir.Left ? 1 : -1));
        bChecked = true;
    }

    void EndDrag(PointerEvent e)
    {
        if (CanCloseOutside && !bChecked && (e.Position - e.PressPosition).Length() < InputSystem.DragThreshold && IsOutside(e))
            CloseAct();
    }

    void Click(PointerEvent e)
    {
        if (!bClick)
            return;
        if (!IsOutside(e))
            TurnPage();
        else if (CanCloseOutside)
            CloseAct();
    }
}
