namespace KITRA.Modal;

using KITRA.Notice;
using VemraUtil.Animation;
using User = KITRA.Network.Response.User;

/// <summary>The player has risen a level: AP are full again, and there may be more of them.</summary>
public sealed partial class ModalPlayerLvUp : UIBase
{
    const float RestSeconds = .3f,
        TurnSeconds = .12f,
        LampsAt = .8f;

    public required AnimationInOut animInOut;
    public required ClipPlayer number;
    public required Text levelUpText,
        playerNameText,
        numLvText,
        textApAllRecovery,
        textApMaxUp,
        textApMaxBeforeNum,
        textApMaxAfterNum;

    /// <summary>All that speaks of the higher limit.</summary>
    public required Node apMaxUp;
    public required Button okButton;
    public required Engine.Button coverButton;
    Action? onFinished;
    bool isLeaving;
    int level,
        shownLevel;

    public static ModalPlayerLvUp? CreatePlayerLvUp(
        User.List? oldUser,
        Node? parent = null,
        string template = "Modal/Modal_PlayerLvUp"
    )
    {
        if (!Templates.Has(template) || Templates.Make(template, parent) is not { } node)
            return null;
        var dialog = node.Get<ModalPlayerLvUp>();
        if (dialog == null)
            node.Destroy();
        ChapterNoticeManager.AfterLevelUp(oldUser);
        return dialog;
    }

    protected override void OnCreate()
    {
        Node.Get<Canvas>().SetCanvasCamera();
        SePlayer.PlaySE(SeId.ShowPopup, false);
    }

    /// <param name="isLevelKnown">The screen has shown the new level already: the badge brings it along.</param>
    public void Init(User.List? prevUser, User.List? afterUser, Action? onFinished, bool isLevelKnown = false)
    {
        this.onFinished = onFinished;
        SetText(playerNameText, afterUser?.name);
        levelUpText.Value = LocalizeManager.Get("MODAL_PLAYERLVUP_LEVELUP");
        level = afterUser?.level ?? 0;
        shownLevel = isLevelKnown ? level : prevUser?.level ?? level;
        numLvText.Value = $"{shownLevel:#,0}";
        textApAllRecovery.Value = LocalizeManager.Get("MODAL_PLAYERLVUP_RECOVERY");
        var before = prevUser?.max_ap ?? 0;
        var after = afterUser?.max_ap ?? 0;
        apMaxUp.Active = after > before;
        textApMaxUp.Value = LocalizeManager.Get("MODAL_PLAYERLVUP_MAXUP");
        textApMaxBeforeNum.Value = $"{before:#,0}";
        textApMaxAfterNum.Value = $"{after:#,0}";
        if (okButton.Exists())
        {
            okButton.SeId = SeId.DecideSmall;
            okButton.Init(LocalizeManager.Get("MODAL_PLAYERLVUP_BUTTON"), OnClick_Ok);
        }
        SetButtonListener(coverButton, OnClick_Back);
        BackButtonManager.SetBackAction(CloseAction);
    }

    // ---- events of the clip

    /// <summary>The old number rolls out, the new one in. A badge that has brought it along goes on to its lamps.</summary>
    public IEnumerator TurnNumber()
    {
        if (shownLevel == level)
        {
            animInOut.cachedAnm?.Current?.Time = LampsAt;
            yield break;
        }
        yield return Wait.Seconds(RestSeconds);
        number.Play("Turn");
        yield return Wait.Seconds(TurnSeconds);
        numLvText.Value = $"{level:#,0}";
    }

    public void Celebrate() => SePlayer.PlaySE(SeId.LevelUp, false);

    public void OnClick_Ok() => StartRoutine(Out());

    public void CloseAction() => StartRoutine(Out());

    public void OnClick_Back()
    {
        if (!isLeaving)
            SePlayer.PlaySE(SeId.DecideSmall, false);
        StartRoutine(Out());
    }

    public IEnumerator Out()
    {
        // Two taps must not tell the caller twice.
        if (isLeaving)
            yield break;
        isLeaving = true;
        SePlayer.PlaySE(SeId.ShowPopup, false);
        if (animInOut.Exists())
            yield return animInOut.Out();
        onFinished?.Invoke();
        Node.Destroy();
    }

    protected override void OnDestroy()
    {
        BackButtonManager.DelItemBackAction(CloseAction);
        onFinished = null;
        base.OnDestroy();
    }
}
