namespace KITRA.Gacha.Modal;

using KITRA.Modal;

/// <summary>A dialog of the fortune app. It tells its opener when it is gone.</summary>
public abstract class ModalBase : ClosableModal
{
    protected Action? onCloseFinished;

    protected override IEnumerator? OnFirstFrame()
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        return null;
    }

    protected override IEnumerator? BeforeLeaving()
    {
        SePlayer.PlaySE(SeId.ShowPopup, false);
        return null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (IsFinished)
            onCloseFinished?.Invoke();
    }
}
