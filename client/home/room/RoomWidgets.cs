namespace KITRA.SceneHome.UI;

/// <summary>The landing before the room's door.</summary>
public sealed class LockScreenUI : UIBase
{
    public required ClipPlayer lockAnim;

    /// <summary>Fills the pause before the unlock.</summary>
    public void PlayApproach() => lockAnim.Play("Approach");

    public IEnumerator PlayUnlockAnimation()
    {
        if (lockAnim.Exists())
            yield return HomeUI.PlayClip(lockAnim, "Unlock", null);
    }
}

/// <summary>The card that hangs in the room while nobody is there. Its words come in the player's language.</summary>
public sealed class CharaNoneUI : UIBase
{
    const float FadeSeconds = .25f;

    public IEnumerator Open()
    {
        Tween.Of(Node, TweenKind.Alpha)?.Stop();
        SetActive(this, true);
        var isSeen = Node.ActiveInTree;
        Node.Need<Group>().Alpha = isSeen ? 0 : 1;
        if (isSeen)
            Tween.Fade(Node, 1, FadeSeconds);
        yield break;
    }

    /// <summary>Goes while somebody comes in.</summary>
    public IEnumerator Close()
    {
        if (Node.ActiveInTree)
            Tween.Fade(Node, 0, FadeSeconds).OnFinished(() => SetActive(this, false));
        else
            SetActive(this, false);
        yield break;
    }
}

/// <summary>The button that starts today's visit; over a still it has another face.</summary>
public sealed class SkinshipIconUI : UIBase
{
    public const int InRoom = 1,
        OverStill = 2;

    public required Button button,
        button2;

    public Action? OnPressAction { get; set; }

    protected override void OnCreate()
    {
        SetButtonListener(button, OnPress);
        SetButtonListener(button2, OnPress);
    }

    public void SetButtonType(int type)
    {
        button.Node.Active = type == InRoom;
        button2.Node.Active = type == OverStill;
    }

    void OnPress()
    {
        SePlayer.PlaySE(SeId.DecideBig, false);
        OnPressAction?.Invoke();
    }
}
