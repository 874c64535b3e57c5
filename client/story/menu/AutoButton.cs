namespace KITRA.Adv.Menu;

/// <summary>Steps through the auto-play modes and shows the present one.</summary>
public sealed class AutoButton : UIBase
{
    public required Button button;
    public required Text text;
    public required Node goNormal,
        goAuto,
        goFastAuto;

    public required ClipPlayer clips;

    MenuManager? menu;

    public Action? OnAuto { get; set; }

    protected override void OnCreate() => SetButtonListener(button, () => OnAuto?.Invoke());

    protected override void OnEnable() => Redraw();

    public void Init(MenuManager menu, Action onAuto)
    {
        this.menu = menu;
        OnAuto = onAuto;
        Redraw();
    }

    /// <summary>Beats a few times for those who have not met it in this place.</summary>
    public void Beckon() => clips.Play("Beckon");

    public void Redraw()
    {
        var mode = menu?.CurrentAutoPlayType;
        goNormal.Active = mode == AutoPlayType.Off;
        goAuto.Active = mode == AutoPlayType.Normal;
        goFastAuto.Active = mode == AutoPlayType.Fast;
        text.Value = LocalizeManager.Get(mode == AutoPlayType.Fast ? "ADV_FAST_BUTTON" : "ADV_AUTO_BUTTON");
    }
}
