namespace KITRA.SceneContacts;

/// <summary>A card's seven values, as copies of one row.</summary>
public sealed class SinList : UIBase
{
    const float CountSeconds = .6f;

    public required CardInfoAttrUIIcon sinParamObj;

    /// <summary>With a chart the rows stand at its corners, else a layout group places them.</summary>
    public SinChart? chart;
    public Color plainColor = Color.White,
        gainColor = Color.White;
    readonly List<CardInfoAttrUIIcon> rows = [];
    SinValues shown;

    /// <summary>With <paramref name="isGrowth"/>, values that have risen count up in the colour of gains.</summary>
    public void Show(SinValues values, bool isGrowth = false)
    {
        if (isGrowth && values == shown)
            return;
        var before = isGrowth && IsActive ? shown : values;
        shown = values;
        chart?.Show(values);
        for (var sin = SinValues.First; sin <= SinValues.Last; sin++)
        {
            // Counting begins in the next frame.
            Row(sin).Init((SinsType)sin, Math.Min(before[sin], values[sin]));
            CountUp(Row(sin), before[sin], values[sin]);
        }
    }

    public void ShowAfter(SinValues values)
    {
        foreach (var row in rows)
            row.SetAfterValue(values[(int)row.sinTyep]);
    }

    CardInfoAttrUIIcon Row(int sin)
    {
        if (rows.Count >= sin)
            return rows[sin - 1];
        var row = Instantiate(sinParamObj, Node)!;
        row.Node.Name = ((SinsType)sin).ToString();
        row.Node.Active = true;
        if (chart != null)
            row.Node.AnchoredPosition = chart.LabelPlace(sin);
        rows.Add(row);
        return row;
    }

    void CountUp(CardInfoAttrUIIcon row, int from, int to)
    {
        Tween.Of(row.Node, TweenKind.Call)?.Stop();
        row.attrNumText.Color = to > from ? gainColor : plainColor;
        if (to > from)
            Tween.Run(row.Node, share => row.SetValue((int)MathF.Round(float.Lerp(from, to, share))), CountSeconds, Curve.Out);
    }
}
