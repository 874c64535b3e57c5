namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>The wide picture of a card's person before a place, in the first print or the awakened one.</summary>
sealed record CardScene(CardRecipes.Card Card)
{
    public const int Width = 1750,
        Height = 1000;

    /// <summary>How wide each person's drawing is.</summary>
    const float PersonWidth = 900;

    static readonly SKColor warmth = SKColor.Parse("#F2A65A");

    // The awakened picture steps back, so that the costume is seen from hat to hem.
    float Scale => Card.IsAwakened ? .78f : 1.15f;

    /// <summary>What the person does first in moving pictures; a nod would hardly be seen there.</summary>
    public string Gesture => Card.Motion == "nod" ? "wave" : Card.Motion;

    /// <summary>The face that goes with it; while waiting everybody smiles already.</summary>
    public string GestureFace => Card.Face == "smile" ? "proud" : Card.Face;

    /// <summary>The upper left corner of the person's drawing, and how large it is.</summary>
    public (float X, float Y, float Scale) Person =>
        // At home the upper edge is cut off, and the phone hides what lies far to the right.
        Card.IsAwakened
            ? ((Width - PersonWidth * Scale) / 2 - 30, 70, Scale)
            : ((Width - PersonWidth * Scale) / 2, 60, Scale);

    public void DrawPlace(SKCanvas canvas)
    {
        Assets.Sprite(Card.Place)!.Draw(canvas, SKRect.Create(Width, Height));
        if (!Card.IsAwakened)
            return;
        using var wash = new SKPaint { BlendMode = SKBlendMode.SoftLight, Color = warmth.WithAlpha(110) };
        canvas.DrawRect(0, 0, Width, Height, wash);
    }

    /// <summary>What hangs in the air, for pictures that do not move.</summary>
    public void DrawAir(SKCanvas canvas) =>
        new FestiveAir(canvas, new(Width, Height), new Random(CardRecipes.Seed(Card.Id))).DrawFar(Card.Air);

    /// <summary>
    /// What flies and shines in moving pictures, null where nothing does. A great card whose own air is clear has some only in
    /// its moving picture, which has to be worth opening.
    /// </summary>
    public MovingAir? MakeAir(string name, bool isOnCard)
    {
        var isClear = Card.Air == Air.None;
        if (isClear && (isOnCard || !CardRecipes.IsGreat(Card)))
            return null;
        // No petals fly into the lighthouse's lamp room.
        var air =
            !isClear ? Card.Air
            : Card.Place == "backgrounds/lighthouse" ? Air.Lights
            : Air.Petals;
        var beams = isClear && Card.Place.StartsWith("backgrounds/stage_") ? Assets.Sprite(Card.Place + "/light") : null;
        return new(air, beams, new(Width, Height), CardRecipes.Seed(Card.Id), name);
    }

    public void DrawPerson(SKCanvas canvas) => Put(canvas, () => People.Draw(canvas, Card.Person, Card.Face));

    /// <summary>Draws a person where this one stands.</summary>
    public void Put(SKCanvas canvas, Action draw)
    {
        var (x, y, scale) = Person;
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        draw();
        canvas.Restore();
    }
}
