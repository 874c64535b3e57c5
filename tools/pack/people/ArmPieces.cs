namespace Pack;

using System.Xml.Linq;
using Engine;
using SkiaSharp;

/// <summary>
/// Cuts the drawing of an arm into its sleeve, which bends, the hand with all that it holds, which does not, and what it moves
/// on the body: in one piece a raised hand would be grown together with the shoulder beside it.
/// </summary>
sealed class ArmPieces(Svg svg)
{
    // For finding out what is what, few pixels do.
    const float Scale = .25f;

    // In such pixels. What has the colour of the clothes is a seam, a lining or a shade if it is smaller, else a part of the coat.
    const int Detail = 690;

    readonly HashSet<string> cloth = [.. svg.ElementsOf("body").Select(ColourOf)],
        skin = [.. svg.ElementsOf("head").Select(ColourOf)];

    /// <summary>One path of the drawing, and where it is seen.</summary>
    sealed record Element(XElement Xml, string Colour, HashSet<SKPointI> Pixels)
    {
        public PuppetPiece? Piece;

        public bool Covers(SKPoint p) => Pixels.Contains(new((int)(p.X * Scale), (int)(p.Y * Scale)));

        /// <summary>Whether it lies all along a bone, as only a sleeve or a bare arm does.</summary>
        public bool RunsAlong(SKPoint from, SKPoint way, float part = 1) =>
            Enumerable.Range(1, 9).Count(i => Covers(new(from.X + way.X * part * i / 10, from.Y + way.Y * part * i / 10))) > 7;
    }

    static string ColourOf(XElement element) => (string?)element.Attribute("fill") ?? "";

    bool IsThing(Element element) => !cloth.Contains(element.Colour) && !skin.Contains(element.Colour);

    /// <summary>The elements of a group in pieces, from back to front; they may take turns.</summary>
    public IEnumerable<(PuppetPiece Piece, List<XElement> Elements)> Cut(string group, PuppetArm arm)
    {
        List<Element> all = [.. svg.ElementsOf(group).Select(xml => new Element(xml, ColourOf(xml), PixelsOf(xml)))];
        FindSleeves(all, arm);
        FindCoat(all);
        var seen = new Dictionary<SKPointI, PuppetPiece>();
        for (int i = 0; i < all.Count; i++)
        {
            // The parts of a thing follow one another.
            all[i].Piece ??= i > 0 && IsThing(all[i - 1]) && IsThing(all[i]) ? all[i - 1].Piece : Judge(all[i], arm, seen);
            foreach (var pixel in all[i].Pixels)
                seen[pixel] = all[i].Piece!.Value;
        }
        for (int from = 0, to; from < all.Count; from = to)
        {
            for (to = from + 1; to < all.Count && all[to].Piece == all[from].Piece; )
                to++;
            yield return (all[from].Piece!.Value, [.. all[from..to].Select(element => element.Xml)]);
        }
    }

    HashSet<SKPointI> PixelsOf(XElement xml)
    {
        using var picture = svg.Draw(Scale, [xml]).Pixels;
        return
        [
            .. from y in Enumerable.Range(0, picture.Height)
            from x in Enumerable.Range(0, picture.Width)
            where picture.GetPixel(x, y).Alpha > 127
            select new SKPointI(x, y),
        ];
    }

    // Some sleeves are short, and below is a bare arm.
    void FindSleeves(List<Element> all, PuppetArm arm)
    {
        SKPoint upper = arm.Elbow - arm.Shoulder,
            fore = arm.Wrist - arm.Elbow;
        foreach (var element in all)
            if (
                cloth.Contains(element.Colour) && element.RunsAlong(arm.Shoulder, upper, .5f)
                || !IsThing(element) && (element.RunsAlong(arm.Shoulder, upper) || element.RunsAlong(arm.Elbow, fore))
            )
                element.Piece = PuppetPiece.Sleeve;
    }

    /// <summary>A hand can hold the coat shut. Its halves, lapels and shades are drawn together, below the hand.</summary>
    void FindCoat(List<Element> all)
    {
        var sleeves = all.Where(element => element.Piece != null).Select(element => element.Colour).ToHashSet();
        int end = all.FindIndex(element => element.Piece != null || !cloth.Contains(element.Colour));
        if (all[..Math.Max(0, end)].Exists(element => element.Pixels.Count > Detail && sleeves.Contains(element.Colour)))
            all[..end].ForEach(element => element.Piece = PuppetPiece.Coat);
    }

    /// <summary>Tells hand and sleeve apart by what an element lies on, and what it is near to.</summary>
    PuppetPiece Judge(Element element, PuppetArm arm, Dictionary<SKPointI, PuppetPiece> seen)
    {
        var pixels = element.Pixels;
        bool LiesOn(PuppetPiece piece, float part) =>
            pixels.Count(p => seen.TryGetValue(p, out var below) && below == piece) > pixels.Count * part;
        if (pixels.Count == 0 || LiesOn(PuppetPiece.Hand, .5f))
            return PuppetPiece.Hand;
        bool isDetail = cloth.Contains(element.Colour) && pixels.Count < Detail;
        if (isDetail && LiesOn(PuppetPiece.Sleeve, .75f))
            return PuppetPiece.Sleeve;
        if (LiesOn(PuppetPiece.Hand, .05f) && !LiesOn(PuppetPiece.Sleeve, 0))
            return PuppetPiece.Hand;
        SKPoint fore = arm.Wrist - arm.Elbow,
            palm = arm.Wrist + new SKPoint(fore.X / fore.Length * 40, fore.Y / fore.Length * 40);
        // What is far from the hand is tucked under the arm or hangs on the elbow.
        float further = pixels
            .Select(p => new SKPoint(p.X / Scale, p.Y / Scale))
            .Average(p => SKPoint.Distance(p, palm) - PuppetArms.Distance(p, arm.Shoulder, arm.Elbow));
        return element.Covers(palm) || further < (isDetail ? 0 : 130) ? PuppetPiece.Hand : PuppetPiece.Sleeve;
    }
}
