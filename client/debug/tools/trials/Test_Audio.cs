/*
 * Places copies of one node around a circle, then sets their lengths every frame from the spectrum
 * of the current music. Bar i shows spectrum slot i, so the array and the list must have the same
 * length. Disabling the component stops the music.
 */
namespace KITRA.Debug;

using System.Numerics;

/// <summary>Plays music, with its spectrum as bars on a circle.</summary>
public sealed class Test_Audio : UIBase
{
    const int Bars = 128;
    const float Radius = 170,
        LongestBar = 190,
        Gain = 20;

    public required Node cube;
    public SpectrumWindow window = SpectrumWindow.Hanning;

    readonly float[] spectrum = new float[Bars];
    readonly List<Node> bars = [];

    protected override void OnCreate()
    {
        Sound.Manager.PlayBGM("home", Sound.BgmFadeType.CutInOut, 0, true, nameof(Test_Audio));
        for (var i = 0; i < Bars; i++)
        {
            // The turn is split into 128 equal steps, so bar 32 gets 90 degrees.
            var angle = i * MathF.Tau / Bars;
            var bar = Instantiate(cube, Node)!;
            bar.AnchoredPosition = Radius * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            bar.Rotation = float.RadiansToDegrees(angle);
            SetActive(bar, true);
            bars.Add(bar);
        }
    }

    protected override void OnFrame()
    {
        if (Sound.Manager.CurrentBgmSource is not { } music)
            return;
        music.GetSpectrum(spectrum, 0, window);
        // A slot of 0 leaves a stub of 2, 0.025 gives 2 + 190 * 0.5 = 97, and from 0.05 on the
        // length stays at 192.
        for (var i = 0; i < Bars; i++)
            bars[i].Size = bars[i].Size with { X = 2 + LongestBar * Math.Min(1, spectrum[i] * Gain) };
    }

    protected override void OnDisable()
    {
        if (Sound.Manager.IsExistInstance)
            Sound.Manager.StopBGM(0, true);
    }
}
