namespace KITRA.Debug;

/// <summary>A log on the screen. It is switched off in this game: a view destroys itself as soon as it is made.</summary>
public sealed class DebugLogView : BehaviourSingleton<DebugLogView>
{
    public Canvas? canvas;
    public ScrollView? scrollRect;
    public VerticalGroup? layoutGroup;

    /// <summary>The template of one line.</summary>
    public Text? text;

    readonly List<Text> texts = [];

    /// <summary>Always false, whatever is set.</summary>
    public static bool Enable
    {
        get => false;
        set { }
    }

    public static void Print(string str)
    {
        if (
            Singletons.Find<DebugLogView>() is not { text: { } template } view
            || Instantiate(template, template.Node.Parent) is not { } line
        )
            return;
        line.Value = str;
        line.Node.Active = true;
        view.texts.Add(line);
        if (view.IsActive)
            view.StartRoutine(view.ScrollToEnd());
    }

    public static void Clear()
    {
        if (Singletons.Find<DebugLogView>() is not { } view)
            return;
        view.texts.ForEach(line => line.Node.Destroy());
        view.texts.Clear();
    }

    protected override void OnCreate()
    {
        if (!Enable)
            Node.Destroy();
    }

    IEnumerator ScrollToEnd()
    {
        yield return null;
        scrollRect?.VerticalPosition = 0;
    }
}
