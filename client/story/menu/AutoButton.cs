using Engine;
using KITRA.Localize;

namespace KITRA.Adv.Menu;

/// <summary>Steps through the auto-play modes and shows the present one.</summary>
public sealed class AutoButton : UIBase
{
    public Button? button;
    public Text? text;
    public Node? goNormal,
        goAuto,
        goFastAuto;

    public ClipPlayer? clips;

    MenuManager? menu;

    public Action? OnAuto { get; set; }

    protected override void OnCreate()
    {
        SetButtonListener(button, () => OnAuto?.Invoke());
        SetText(text, LocalizeManager.Get("ADV_AUTO_BUTTON"));
    }

    protected override void OnEnable() => Redraw();

    public void Init(MenuManager menu, Action onAuto)
    {
        this.menu = menu;
        OnAuto = onAuto;
        Redraw();
    }

    /// <summary>Beats a few times for those who have not met it in this place.</summary>
    public void Beckon() => clips?.Play("Beckon");

    public void Redraw()
    {
        var mode = menu?.CurrentAutoPlayType;
        SetActive(goNormal, mode == AutoPlayType.Off);
        SetActive(goAuto, mode == AutoPlayType.Normal);
        SetActive(goFastAuto, mode == AutoPlayType.Fast);
    }
}
