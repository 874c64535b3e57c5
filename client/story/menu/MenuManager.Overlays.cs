namespace KITRA.Adv;

using System.Numerics;

public sealed partial class MenuManager
{
    readonly Dictionary<Node, Vector2> savedActives = [];
    Menu.LogViewController? logVC;

    /// <summary>Name and text are in the player's language already.</summary>
    public void AddLog(Menu.LogType type, string name, string text, bool fromStory)
    {
        if (logVC.Exists())
            logVC.Add(type, name, text.Replace(@"\n", "\n"), fromStory);
    }

    public IEnumerator OpenLog() => WhilePaused(() => logVC?.Open());

    public IEnumerator OpenVolume() => WhilePaused(() => Instantiate(volumeTemplate)?.Get<Option.Sound.SoundModal>()?.Open());

    public IEnumerator DisableUI() => WhilePaused(StayHidden);

    /// <summary>Overlays never stack: none opens while the play is paused.</summary>
    IEnumerator WhilePaused(Func<IEnumerator?> open)
    {
        if (settings is not { IsPause: false } play)
            yield break;
        play.IsPause = true;
        try
        {
            if (open() is { } overlay)
                yield return overlay;
            // Back in the story, Enter turns its pages again.
            FocusRing.Hide();
        }
        finally
        {
            play.IsPause = false;
        }
    }

    IEnumerator StayHidden()
    {
        var isBack = false;
        void OnBack() => isBack = true;
        static bool IsTouching() => Input.Touches.Count > 0;
        WillDisableUI?.Invoke();
        BackButtonManager.SetBackAction(OnBack);
        try
        {
            yield return null;
            yield return Wait.While(IsTouching);
            yield return Wait.Until(() => IsTouching() || Input.IsTapKeyPressed || isBack);
            // The tap that brings the interface back must not turn the page.
            yield return Wait.While(IsTouching);
        }
        finally
        {
            BackButtonManager.DelItemBackAction(OnBack);
            DidDisableUI?.Invoke();
        }
    }

    /// <summary>Shares a picture of the screen, with the logo in place of the controls.</summary>
    public IEnumerator Share()
    {
        settings?.IsPause = true;
        yield return VemraUtil.Share.Share.ShareWithLogo(
            ServerSettingManager.GetTextValue(ServerSettingType.ShareMessage),
            SetLogo
        );
        yield return Wait.Until(() => VemraUtil.Share.Share.IsFinished);
        settings?.IsPause = false;
    }

    void SetLogo(bool isShown)
    {
        goLogo.Active = isShown;
        UI.TapEffectManager.Enable = !isShown;
        if (isShown)
            BeforeShare();
        else
            AfterShare();
    }

    /// <summary>Moves the controls out of the picture.</summary>
    public void BeforeShare()
    {
        AfterShare();
        foreach (var part in new Component?[] { toggleMenu, autoButton, autoButtonSns, buttonSkipAgain, haveMoney })
            if (part.Exists())
            {
                savedActives[part.Node] = part.Node.AnchoredPosition;
                part.Node.AnchoredPosition = new(10000, 0);
            }
    }

    public void AfterShare()
    {
        foreach (var (node, position) in savedActives)
            node.AnchoredPosition = position;
        savedActives.Clear();
    }
}
