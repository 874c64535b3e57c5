namespace KITRA.SceneQuest.UI;

using global::Common.Modal;
using KITRA.Common;
using KITRA.SceneHome.UI;
using KITRA.SceneQuest.ModalControl;

/// <summary>Base of the dialogs between map and duel: in and out motion, back key, tap blocker, hiding under another app.</summary>
public abstract class QuestDialog : UIBase
{
    public required Canvas canvas;
    public required Group canvasGroup;
    public ModalBlur? modalBlur;
    public required ModalControl modalControl;

    /// <summary>Covers the dialog while it waits for something.</summary>
    public Node? blockTap;

    Action? restorePhoneFrame;
    bool isWanted = true;
    bool isShown = true;

    public bool IsClosing { get; private set; }

    protected virtual PhoneUIManager.RenderType FrameRenderType => PhoneUIManager.RenderType.TypeUI;

    protected virtual bool CanGoBack => !IsClosing && InputSystem.Enabled && blockTap is not { Active: true };

    /// <summary>Makes a dialog beside this one, so that it belongs to the same scene but has a canvas of its own.</summary>
    public T? OpenBeside<T>(string template)
        where T : QuestDialog => Templates.Load<T>(template, Node.Parent);

    public void SetActiveBlockTap(bool active) => SetActive(blockTap, active);

    /// <summary>Hides the dialog without ending its routines.</summary>
    public void SetShown(bool shown) => isWanted = shown;

    public IEnumerator In()
    {
        using (new Hold(Off.Taps))
        {
            canvasGroup.Alpha = 0;
            yield return PictureRequest.Arrival(Node);
            canvasGroup.Alpha = 1;
            QuestSoundSystem.PlaySE(SeId.ShowPopup);
            if (modalControl.Exists())
                yield return modalControl.In();
        }
    }

    /// <summary>Plays the out motion, destroys the dialog and then runs the action. Later calls do nothing.</summary>
    public void Close(Action? onClosed = null)
    {
        if (!IsClosing)
            StartRoutine(Out(onClosed));
    }

    /// <summary>What the back key, the veil and the close button do.</summary>
    protected virtual void OnBack() => Close();

    protected void GoBack()
    {
        if (CanGoBack)
            OnBack();
    }

    protected void CloseBy(params Button?[] buttons)
    {
        foreach (var button in buttons)
            SetButtonListener(button, GoBack);
    }

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        restorePhoneFrame = PhoneFrame.Switch(FrameRenderType);
        BackButtonManager.SetBackAction(OnBackKey);
    }

    protected override void OnFrame()
    {
        var shown = isWanted && Node.Scene == Scenes.Active;
        if (shown == isShown || IsClosing)
            return;
        isShown = shown;
        SetEnable(modalBlur, shown);
        if (canvasGroup.Exists())
        {
            canvasGroup.Alpha = shown ? 1 : 0;
            canvasGroup.BlocksTouches = shown;
        }
        BackButtonManager.DelItemBackAction(OnBackKey);
        if (!shown)
            return;
        BackButtonManager.SetBackAction(OnBackKey);
        OnUncovered();
    }

    /// <summary>The player is back from another app, where counts and cards may have changed.</summary>
    protected virtual void OnUncovered() { }

    protected override void OnDestroy()
    {
        restorePhoneFrame?.Invoke();
        base.OnDestroy();
    }

    IEnumerator Out(Action? onClosed)
    {
        IsClosing = true;
        QuestSoundSystem.PlaySE(SeId.ShowPopup);
        if (modalBlur.Exists())
            modalBlur.Close();
        using (new Hold(Off.Taps))
            if (modalControl.Exists())
                yield return modalControl.FinishNotDestroy(null);
        Node.Destroy();
        onClosed?.Invoke();
    }

    // The key has taken the action off. It goes back on, or a press that is ignored would pass the next one to the map.
    void OnBackKey()
    {
        BackButtonManager.SetBackAction(OnBackKey);
        GoBack();
    }
}
