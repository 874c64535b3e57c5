namespace KITRA.Modal;

using global::Common.Modal;
using KITRA.SceneContacts;
using KITRA.SceneHome.UI;
using KITRA.Tutorial;
using VemraUtil.Scene;
using static KITRA.Data.CardDataManager;

/// <summary>The details of one card, over any screen. Make it from <see cref="Template"/> and call Init.</summary>
public sealed class CardInfoModal : CardInfoUIBase
{
    public const string Template = "Modal/Modal_CardInfo";

    public required Canvas canvas;
    public required ModalBlur blur;
    public required ClipPlayer anim;
    public required Engine.Button closeBtn,
        backGroundButton,
        treeButton;
    public required Node closeBtn_Rect,
        tutorial_Mask_SkillInfo_Rect;
    Action<TreeGoal, Node>? goTree;
    Action? closeEvent,
        closeBeginEvent;
    Node? reopenWaitObj;
    bool takesBackKey,
        isClosing;

    public Canvas? Canvas => canvas;

    /// <summary>The dialog has come in, and is not leaving yet.</summary>
    public bool IsEndInAnim => !isClosing && anim is not { IsPlaying: true };

    /// <summary>With <paramref name="goTree"/> the opener shows the tree itself; else the card app opens over it.</summary>
    public void Init(
        CardData? data,
        Action? closeEvent = null,
        Action? closeBeginEvent = null,
        bool isRewardInfo = false,
        bool useTeamDataSin = false,
        Action<TreeGoal, Node>? goTree = null,
        Node? reopenWaitOb = null
    )
    {
        if (AnyCard.Of(data) is not { } card)
        {
            Node.Destroy();
            closeEvent?.Invoke();
            return;
        }
        this.isRewardInfo = isRewardInfo;
        this.goTree = goTree;
        this.closeEvent = closeEvent ?? this.closeEvent;
        this.closeBeginEvent = closeBeginEvent ?? this.closeBeginEvent;
        reopenWaitObj = reopenWaitOb;
        layerSortNo = canvas.Order;
        Init(card.Data, useTeamDataSin);
        if (!isRewardInfo)
            card.MarkSeen();
        SetBigImageAction(request => StartRoutine(BigImage(request)));
        HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.PHONE, false);
        SetButtonListener(closeBtn, Close);
        SetButtonListener(backGroundButton, Close);

        var isGuided = TutorialManager.IsTutorialLess(TutorialType.Quest, TutorialStep.TeamEdit2);
        treeButton.Node.Active = !isRewardInfo && !isGuided;
        treeButton.OnTap(SeId.DecideSmall, () => OpenTree(new(card.CardId)));
        // The guided tour asks for a tap on the close button of a memory card.
        takesBackKey = card.IsChara || !isGuided;
        PushBackAction();
    }

    public void Close()
    {
        if (isClosing)
            return;
        SePlayer.PlaySE(SeId.Cancel, false);
        BeginClosing();
    }

    protected override void OpenTree(TreeGoal goal)
    {
        if (goTree != null)
            goTree(goal, Node);
        else
            SceneContacts.OpenOnTree(
                goal,
                new(() => SetActive(this, false), () => ModalManager.StartCoroutineByInstance(Reopen()), BeginClosing)
            );
    }

    protected override void OnCreate() => canvas.SetCanvasCamera();

    protected override void OnEnable()
    {
        Reload();
        PushBackAction();
    }

    void PushBackAction()
    {
        if (takesBackKey)
            BackButtonManager.SetBackAction(Close);
    }

    IEnumerator BigImage(ContactsBigScaleCardModal.BigScaleData request)
    {
        if (Templates.Load<ContactsBigScaleCardModal>(ContactsBigScaleCardModal.Template) is not { } big)
            yield break;
        big.Init(big.Node.Destroy, IsCatalogue);
        big.Set(request);
        yield return big.ShowWhenLoaded();
    }

    IEnumerator Reopen()
    {
        yield return Wait.Until(() =>
            !SceneManager.IsLoaded(SceneId.SceneContacts) && (!reopenWaitObj.Exists() || reopenWaitObj.ActiveInTree)
        );
        yield return null;
        SetActive(this, true);
    }

    void BeginClosing()
    {
        if (isClosing || !this.Exists())
            return;
        isClosing = true;
        ModalManager.StartCoroutineByInstance(CloseProc());
    }

    IEnumerator CloseProc()
    {
        closeBeginEvent?.Invoke();
        using var hold = new Hold(Off.Taps);
        try
        {
            blur.Close();
            if (IsActive)
                yield return anim.Play("Modal_Out");
            closeEvent?.Invoke();
        }
        finally
        {
            HomeUI.SetActiveCanvas(HomeUI.CanvasNumber.PHONE, true);
            Node.Destroy();
        }
    }
}
