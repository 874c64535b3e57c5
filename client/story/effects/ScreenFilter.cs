using Engine;

namespace KITRA.Adv.Direction;

/// <summary>The one full-screen colour that fades, blinds, flashes and the overlay share.</summary>
public sealed class ScreenFilter : Picture
{
    public void SetDefaultMaterial() => Material = null;

    public void SetFloat(string name, float value) => Material?[name] = value;

    /// <summary>Switches it on in a plain colour.</summary>
    public void Show(Color color)
    {
        SetDefaultMaterial();
        Color = color;
        Enabled = true;
    }
}
