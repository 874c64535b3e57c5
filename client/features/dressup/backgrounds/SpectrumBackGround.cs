/*
 * Draws the current music as bars whose heights are set anew each frame. CreateObject, run on the
 * first frame, clones as many bars as fit and lets SetBandType choose a frequency table for that
 * number. OnFrame then reads the spectrum, takes the peak around each bar's frequency from
 * CalcFreqBands, and eases the bar towards it. objs, freqDatas and beforeLevels share one index,
 * the bar, so CreateObject may run only once: it adds to objs but replaces the other two.
 */
namespace KITRA.SceneZevevida.UI.BG;

using System.Numerics;
using KITRA.App;

/// <summary>A row of bars, each of which follows one frequency band of the music.</summary>
public sealed class SpectrumBackGround : UIBase
{
    /// <summary>
    /// The value is the index into both tables below, so their rows must keep this order.
    /// </summary>
    public enum BandType
    {
        FourBand,
        FourBandVisual,
        EightBand,
        TenBand,
        TwentySixBand,
        ThirtyThreeBand,
    }

    const int spectrumSize = 4096;

    // csharpier-ignore
    static readonly float[] thirdOctaves =
    [
        25, 31.5f, 40, 50, 63, 80, 100, 125, 160, 200, 250, 315, 400,
        500, 630, 800, 1000, 1250, 1600, 2000, 2500, 3150, 4000, 5000, 6300, 8000,
    ];

    static readonly float[][] middleFrequenciesForBands =
    [
        [125, 500, 1000, 2000],
        [250, 400, 600, 800],
        [63, 125, 500, 1000, 2000, 4000, 6000, 8000],
        [31.5f, 63, 125, 250, 500, 1000, 2000, 4000, 8000, 16000],
        thirdOctaves,
        [12.5f, 16, 20, .. thirdOctaves, 10000, 12500, 16000, 20000],
    ];

    /// <summary>
    /// A centre is divided and multiplied by its factor to get the edges of its band: 1.122 turns
    /// 1000 Hz into about 891 to 1122 Hz.
    /// </summary>
    static readonly float[] bandwidthForBands = [1.414f, 1.26f, 1.414f, 1.414f, 1.122f, 1.122f];

    public required Picture copyImage;
    public required Node rootObj;
    public float sizeHeightRatio = 3000;

    /// <summary>Below 1 it lifts the quiet bands, as the ear does; a soft tune would otherwise raise only a few bars.</summary>
    public float levelExponent = 1;
    public SpectrumWindow window = SpectrumWindow.BlackmanHarris;
    public float sensibility = 8;
    public float drawInterval = 3;

    readonly List<Node> objs = [];
    readonly float[] spectrum = new float[spectrumSize];
    BandType bandType = BandType.TwentySixBand;
    float[] beforeLevels = [];

    /// <summary>The band of each bar, rising from left to right.</summary>
    int[] freqDatas = [];

    public int CalcCreateSpectrumNum() => (int)(rootObj.Width / (copyImage.Node.Width + drawInterval));

    /// <summary>Takes the table whose number of bands is nearest to the number of bars.</summary>
    public void SetBandType(int create_obj_num)
    {
        int Distance(BandType type) => Math.Abs(middleFrequenciesForBands[(int)type].Length - create_obj_num);

        // A tie is settled by chance: 9 bars are as near to 8 bands as to 10. An exact match takes
        // the first table, so 4 bars give FourBand.
        var nearest = Enum.GetValues<BandType>().GroupBy(Distance).MinBy(group => group.Key)!;
        bandType = nearest.ElementAt(nearest.Key == 0 ? 0 : Luck.Range(0, nearest.Count()));
        var last = middleFrequenciesForBands[(int)bandType].Length - 1;
        // With 50 bars and 33 bands, bars 0 and 1 get band 0 and bar 49 gets band 31. The last
        // centre serves only as the end of the band before it.
        freqDatas = [.. Enumerable.Range(0, create_obj_num).Select(bar => (int)((float)bar / create_obj_num * last))];
    }

    /// <summary>Bars that share a band spread evenly from its centre towards the next one.</summary>
    public float CalcFreqBands(int obj_index)
    {
        if (obj_index < 0 || obj_index >= freqDatas.Length)
            return 0;
        var centres = middleFrequenciesForBands[(int)bandType];
        var band = freqDatas[obj_index];
        if (band == centres.Length - 1)
            return centres[band];
        // Bars of one band are neighbours, as freqDatas rises. If bars 0 and 1 share 12.5 Hz and
        // the next centre is 16, they get 12.5 and 14.25.
        var first = Array.IndexOf(freqDatas, band);
        var count = Array.LastIndexOf(freqDatas, band) - first + 1;
        return centres[band] + (centres[band + 1] - centres[band]) * (obj_index - first) / count;
    }

    /// <summary>
    /// The spectrum runs from 0 to half the sample rate: 1000 Hz at 48000 falls on index 170 of
    /// 4096. Clamping keeps a band edge above that half inside the array.
    /// </summary>
    public static int FrequencyToSpectrumIndex(float[] rawSpectrum, float f, int sampleRate) =>
        Math.Clamp((int)(f / sampleRate * 2 * rawSpectrum.Length), 0, rawSpectrum.Length - 1);

    public void CreateObject()
    {
        var count = CalcCreateSpectrumNum();
        var width = copyImage.Node.Width;
        var foot = new Vector2(.5f, 0);
        SetBandType(count);
        beforeLevels = new float[count];
        for (var i = 0; i < count; i++)
        {
            var bar = copyImage.Node.Clone(rootObj);
            bar.AnchorMin = foot;
            bar.AnchorMax = foot;
            bar.Pivot = foot;
            bar.AnchoredPosition = new((i - count / 2) * (width + drawInterval), 0);
            bar.SizeDelta = new(width, 0);
            bar.Active = true;
            objs.Add(bar);
        }
    }

    protected override System.Collections.IEnumerator? OnFirstFrame()
    {
        CreateObject();
        return null;
    }

    protected override void OnFrame()
    {
        if (objs.Count == 0 || Sound.Manager.CurrentBgmSource is not { } music)
            return;
        music.GetSpectrum(spectrum, 0, window);
        var bandwidth = bandwidthForBands[(int)bandType];
        // The share of the gap that is left after this frame, whatever the frame rate: at 60
        // frames a second and sensibility 8 about .875, so a bar covers an eighth of the way.
        var fall = MathF.Exp(-sensibility * Clock.Delta);
        for (var bar = 0; bar < objs.Count; bar++)
        {
            var frequency = CalcFreqBands(bar);
            var low = FrequencyToSpectrumIndex(spectrum, frequency / bandwidth, music.SampleRate);
            var high = FrequencyToSpectrumIndex(spectrum, frequency * bandwidth, music.SampleRate);
            var peak = 0f;
            for (var i = low; i <= high; i++)
                peak = MathF.Max(peak, spectrum[i]);
            beforeLevels[bar] = peak - fall * (peak - beforeLevels[bar]);
            var height = MathF.Pow(beforeLevels[bar], levelExponent) * sizeHeightRatio;
            objs[bar].SizeDelta = objs[bar].SizeDelta with { Y = height };
        }
    }
}
