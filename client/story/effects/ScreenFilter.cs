namespace KITRA.Adv.Direction;

using KITRA.Common;

/// <summary>The one full-screen colour that fades, blinds, flashes and the overlay share.</summary>
public sealed class ScreenFilter : Picture
{
    readonly FlashPace flashes = new();

    /// <summary>A flash stays until the picture that follows it stands behind it.</summary>
    public bool HidesNextStill { get; set; }

    public void SetDefaultMaterial() => Material = null;

    public void SetFloat(string name, float value) => Material?[name] = value;

    /// <summary>Switches it on in a plain colour.</summary>
    public void Show(Color color)
    {
        SetDefaultMaterial();
        HidesNextStill = false;
        Color = color;
        Enabled = true;
    }

    /// <summary>Shows the colour as a flash, a moment later if another one has just been.</summary>
    public IEnumerator Flash(Color color)
    {
        yield return flashes.Await();
        Show(color);
    }
}
