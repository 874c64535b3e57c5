namespace KITRA.SceneQuest.ModalControl;

using VemraUtil.Animation;

/// <summary>On the root of a quest dialog: plays the clips with which it comes and goes.</summary>
public sealed class ModalControl : UIBase
{
    public required AnimationInOut anmInOut;

    public IEnumerator In()
    {
        if (anmInOut.Exists())
            yield return anmInOut.In();
    }

    public IEnumerator Finish(Action? onFinish = null)
    {
        yield return FinishNotDestroy(onFinish);
        Node.Destroy();
    }

    public IEnumerator FinishNotDestroy(Action? onFinish = null)
    {
        if (anmInOut.Exists())
            yield return anmInOut.Out();
        onFinish?.Invoke();
    }
}
