namespace KITRA.SceneHome.UI.NoticeWid;

using System.Numerics;

/// <summary>A row of the shade. A tap or a slide to the right opens its app; a slide to the left uncovers the delete button.</summary>
public sealed class NoticeBar : UIBase
{
    const float ChangeStateDragLen = 128;

    /// <summary>Bars follow one another this many seconds apart when the shade opens.</summary>
    const float ArriveInterval = .04f;
    const int MostStaggered = 8;

    public required NoticeMenu noticeMenu;
    public required OpenMenu openMenu;
    public required DeleteMenu deleteMenu;
    public required ClipPlayer animation;

    public Action<NoticeBar>? DeleteNoticeAction { get; set; }
    public Action<NoticeBar>? PlaySceneAction { get; set; }
    public ToastInfo NoticeInfo { get; private set; } = new();
    public Node Rect => Node;
    public bool IsPlayingAnim => animation.Exists() && animation.IsPlaying;

    public void Initialize(ToastInfo info)
    {
        NoticeInfo = info;
        noticeMenu.Initialize(info, OnClickNoticeButton);
        noticeMenu.endDragAction = OnEndDrag;
        SetButtonListener(deleteMenu.button, OnClickDeleteButton, bOneShot: true);
    }

    /// <summary>Drops into its place, and shows its age and words anew.</summary>
    public void Arrive(int index)
    {
        noticeMenu.ShowAge(NoticeInfo);
        noticeMenu.content.ShowMessage(NoticeInfo);
        Node.Shift = Vector2.Zero;
        Node.Scale = new(1, 0);
        Tween.Scale(Node, Vector2.One, .24f, Curve.Out, .1f + Math.Min(index, MostStaggered) * ArriveInterval);
    }

    public void ResetBarStatus() => noticeMenu.BackDefaultPosProc();

    public void PlaySlideAnim() => animation.Play("Notice_Bar_Slide");

    public void PlayBarOutAnim() => animation.Play("Notice_Bar_Out");

    protected override void OnFrame()
    {
        var share = noticeMenu.MenuPosition / ChangeStateDragLen;
        openMenu.Alpha = Math.Clamp(share, 0, 1);
        deleteMenu.Alpha = Math.Clamp(-share, 0, 1);
    }

    void OnEndDrag()
    {
        var x = noticeMenu.MenuPosition;
        if (x >= ChangeStateDragLen)
            OnClickNoticeButton();
        else if (x <= -ChangeStateDragLen)
            noticeMenu.NoticeBtnInteractable = false;
        else
            ResetBarStatus();
    }

    void OnClickNoticeButton()
    {
        SePlayer.PlaySE(SeId.DecideBig, false);
        PlaySceneAction?.Invoke(this);
        NoticeWidManager.RemoveNoticeBar(this);
    }

    void OnClickDeleteButton()
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        DeleteNoticeAction?.Invoke(this);
        NoticeWidManager.BarSlideProc(this);
    }
}

/// <summary>A part that grows and fades in as the sliding content uncovers it.</summary>
public abstract class UncoveredMenu : UIBase
{
    const float FullAlpha = .9f;

    public required Group group;

    /// <summary>How far it is uncovered, 0 to 1.</summary>
    public float Alpha
    {
        set
        {
            SetActive(this, value > 0);
            group.Alpha = FullAlpha * value;
            Node.Scale = new(value, 1);
        }
    }
}

/// <summary>What a slide to the right uncovers.</summary>
public sealed class OpenMenu : UncoveredMenu;

/// <summary>What a slide to the left uncovers.</summary>
public sealed class DeleteMenu : UncoveredMenu
{
    public required Button button;
}
