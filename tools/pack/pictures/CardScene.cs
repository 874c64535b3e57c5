namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>
/// The wide picture of a card's person before a place. The second print shows the same evening a little later, as the
/// awakened card does: from nearby and the other side, in warmer light, and with a happier face.
/// </summary>
sealed record CardScene(CardRecipes.Card Card, int Print)
{
    public const int Width = 1750,
        Height = 1000;

    /// <summary>How wide each person's drawing is.</summary>
    const float PersonWidth = 900;

    static readonly SKColor warmth = SKColor.Parse("#F2A65A");

    bool IsLater => Print == 1;

    public string Face => Card.FaceOn(Print);

    /// <summary>What the person does now and then.</summary>
    public string Motion => IsLater ? "wave" : Card.Motion;

    /// <summary>The upper left corner of the person's drawing, or the upper right one if it is mirrored; and how large it is.</summary>
    public (float X, float Y, float Scale, bool IsMirrored) Person =>
        IsLater ? (Centre + PersonWidth / 2 * 1.28f, 24, 1.28f, true) : (Centre - PersonWidth / 2 * 1.15f, 60, 1.15f, false);

    // Not further aside: home and the wardrobe leave little more than the middle free.
    float Centre => Width / 2f - (IsLater ? 25 : 0);

    public void DrawPlace(SKCanvas canvas)
    {
        var place = Assets.Sprite(Card.Place)!;
        if (!IsLater)
        {
            place.Draw(canvas, SKRect.Create(Width, Height));
            return;
        }
        const float Zoom = 1.3f,
            // Of what does not fit, more is left out of the sky than of the ground.
            Above = .6f;
        canvas.Save();
        canvas.Scale(-1, 1, Width / 2f, 0);
        using (var soft = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(1.6f, 1.6f) })
            place.Draw(
                canvas,
                SKRect.Create(-Width * (Zoom - 1) / 2, -Height * (Zoom - 1) * Above, Width * Zoom, Height * Zoom),
                soft
            );
        canvas.Restore();
        using (var wash = new SKPaint { BlendMode = SKBlendMode.SoftLight, Color = warmth.WithAlpha(190) })
            canvas.DrawRect(0, 0, Width, Height, wash);
        var light = new CardLight(canvas, new(Width, Height), warmth, Card.Rarity, new Random(CardRecipes.Seed(Card.Id)));
        light.Glow(Centre, 380, 900, .35f);
        light.Sparks(34);
    }

    public void DrawPerson(SKCanvas canvas) => Put(canvas, () => People.Draw(canvas, Card.Person, Face));

    /// <summary>Draws a person where this one stands.</summary>
    public void Put(SKCanvas canvas, Action draw)
    {
        var (x, y, scale, isMirrored) = Person;
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(isMirrored ? -scale : scale, scale);
        draw();
        canvas.Restore();
    }
}
