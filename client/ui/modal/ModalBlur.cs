namespace Common.Modal;

using System.Collections;
using Engine;
using KITRA;
using VemraUtil;

/// <summary>Blurs what lies behind a dialog. Of several dialogs only the topmost stays sharp.</summary>
public sealed class ModalBlur : ObjectSetBase
{
    const string ClipIn = "Camera_Blur_In",
        ClipOut = "Camera_Blur_Out";
    static readonly List<ModalBlur> list = [];

    /// <summary>Hide the launcher's button while this dialog is open.</summary>
    public bool isDisableLauncher = true;

    /// <summary>Fade the blur when this is the last dialog to close.</summary>
    public bool bPlayBlurAnim = true;

    Canvas[] canvases = [];
    Hold? hidesLauncher;
    bool isBlur;

    protected override void OnEnable()
    {
        canvases = [.. Node.GetAll<Canvas>()];
        MoveTo(Layer.Modal);
        isBlur = true;
        foreach (var effect in Choose())
        {
            effect.StopAllRoutines();
            effect.Enabled = true;
            effect.Get<ClipPlayer>()?.Stop();
            effect.Get<ClipPlayer>()?.Play(ClipIn);
        }
        if (list.Count > 0 && list[^1].Exists())
            list[^1].MoveTo(Layer.UI);
        if (isDisableLauncher)
            hidesLauncher = new Hold(Off.Launcher);
        list.Add(this);
    }

    protected override void OnDisable() => Close();

    /// <summary>Dialogs call it as they begin to close, so that blur and dialog go together.</summary>
    public void Close()
    {
        if (!isBlur)
            return;
        isBlur = false;
        list.Remove(this);
        if (list.Count == 0)
            FadeOut();
        else if (list[^1].Exists())
            list[^1].MoveTo(Layer.Modal);
        hidesLauncher?.Dispose();
    }

    public static bool IsAnyOpen => list.Count > 0;

    public static void ResetList() => list.Clear();

    void MoveTo(Layer layer)
    {
        Node.SetLayer(layer);
        foreach (var canvas in canvases)
            canvas.SetCanvasCamera((int)layer);
    }

    /// <summary>A blur without clips belongs to a screen effect, not to dialogs.</summary>
    static BlurEffect[] Shared() =>
        [.. BlurEffect.All.Where(effect => effect.Get<ClipPlayer>() != null && effect.Get<OwnBlur>() == null)];

    /// <summary>Of cameras that draw the same layers the frontmost one blurs.</summary>
    static List<BlurEffect> Choose()
    {
        var chosen = new List<BlurEffect>();
        foreach (var effect in Shared())
        {
            if (!effect.Exists() || effect.Camera == null || effect.Get<ClipPlayer>() is not { } clips)
                continue;
            // An effect that has just faded out stays enabled until its routine runs again.
            if (effect.Enabled && effect.Size > 0 && !clips.IsPlayingClip(ClipOut))
                continue;
            var rival = chosen.Find(other => (other.Camera!.Layers & effect.Camera.Layers) != 0);
            if (rival != null)
            {
                if (rival.Camera!.Depth >= effect.Camera.Depth && rival.Node.Scene == effect.Node.Scene)
                    continue;
                chosen.Remove(rival);
            }
            chosen.Add(effect);
        }
        return chosen;
    }

    void FadeOut()
    {
        foreach (var effect in Shared())
            if (bPlayBlurAnim && effect.IsActive && effect.Get<ClipPlayer>() is { } clips)
                effect.StartRoutine(FadeOut(effect, clips));
            else
                effect.Enabled = false;
    }

    // One routine for each camera, because a camera may be destroyed with its scene during the fade-out.
    static IEnumerator FadeOut(BlurEffect effect, ClipPlayer clips)
    {
        clips.Stop();
        yield return clips.Play(ClipOut);
        effect.Enabled = false;
    }
}

/// <summary>Marks the blur beside it as one that its screen switches itself: dialogs leave it alone.</summary>
public sealed class OwnBlur : Component;
