namespace KITRA.SceneHome.UI;

/// <summary>Moves the phone's frame behind or in front of a dialog for as long as it is open.</summary>
public static class PhoneFrame
{
    /// <summary>Returns the action that puts the frame back.</summary>
    public static Action Switch(PhoneUIManager.RenderType type = PhoneUIManager.RenderType.TypeUI)
    {
        var frame = PhoneUIManager.Instance;
        if (!frame.Exists())
            return static () => { };
        var before = frame.CurrentRenderType;
        frame.CurrentRenderType = type;
        return () =>
        {
            if (frame.Exists())
                frame.CurrentRenderType = before;
        };
    }
}
