namespace UI;

using VemraUtil.Scene;

/// <summary>A full-screen cover that scenes close and open around changes.</summary>
public sealed class Fade : BehaviourSingleton<Fade>
{
    public Canvas? canvas;
    public Picture? image;

    /// <summary>Routines wait on it until the cover stands still.</summary>
    public sealed class Operation(Tween? tween) : IOperation
    {
        public bool IsFinished => tween is not { IsFinished: false, Enabled: true };
    }

    public static Canvas? Canvas => Instance.canvas;

    public static Color Color
    {
        get => Instance.image.Exists() ? Instance.image.Color : Color.Black.WithAlpha(0);
        set
        {
            if (Instance.image.Exists())
                Instance.image.Color = value;
        }
    }

    /// <summary>Opens the view.</summary>
    public static Operation In(float duration, Action? onFinished = null) => Instance.To(0, duration, onFinished);

    /// <summary>Closes it.</summary>
    public static Operation Out(float duration, Action? onFinished = null) => Instance.To(1, duration, onFinished);

    protected override void OnCreate()
    {
        SceneManager.SetCanvasCamera(Node, true);
        if (image.Exists())
            SceneManager.RegisterCanvas(canvas, true);
    }

    Operation To(float alpha, float duration, Action? onFinished)
    {
        if (!image.Exists())
            return new(null);
        var tween = Tween.Fade(image.Node, alpha, duration);
        tween.ClearFinished();
        if (duration <= 0)
            onFinished?.Invoke();
        else if (onFinished != null)
            tween.OnFinished(onFinished);
        return new(tween);
    }
}
