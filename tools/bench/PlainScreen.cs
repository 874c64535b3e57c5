/*
 * Draws the busy screen with direct Skia calls, from back to front: background, character,
 * captions, icons, sparks. Places, turns and scales come from Busy by index and time, so the same
 * time puts them in the same spots; only the puppet carries its own state from one Draw to the
 * next. One paint serves pictures, captions and sparks, so the order of the calls also decides its
 * colour.
 */
namespace Bench;

using Engine;
using SkiaSharp;

/// <summary>The busy screen drawn by hand: plain Skia calls, nothing kept but pictures and fonts.</summary>
sealed class PlainScreen(float blur) : IDisposable
{
    readonly SKPaint paint = new() { IsAntialias = true };
    readonly SKFont font = new(
        SKTypeface.FromFamilyName("Inter", SKFontStyleWeight.Medium, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright),
        18
    )
    {
        Subpixel = true,
    };
    readonly SKPaint soft = new()
    {
        ImageFilter = blur > 0 ? SKImageFilter.CreateBlur(blur * 4, blur * 4, SKShaderTileMode.Clamp) : null,
    };
    readonly CharacterData data = Busy.Character;
    readonly Puppet puppet = new(Busy.Character.Mesh, Busy.Character.Motions, 1);
    /// <summary>
    /// Kept between frames and refilled in each Draw, so the sparks need no new arrays.
    /// </summary>
    readonly SKRect[] sources = new SKRect[Busy.Sparks];
    readonly SKRotationScaleMatrix[] sparks = new SKRotationScaleMatrix[Busy.Sparks];
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    public void Draw(SKCanvas canvas, double time)
    {
        // The background goes into a layer of its own, and the filter works on it at Restore, so
        // nothing drawn later is blurred. Both conditions must stay the same to keep Save and
        // Restore in pairs.
        if (blur > 0)
            canvas.SaveLayer(soft);
        Picture(canvas, Busy.Background, 0, 0, 1334, 750);
        if (blur > 0)
            canvas.Restore();

        // The person's own net is the same on both sides.
        puppet.Advance(1 / 60f);
        canvas.Save();
        // Works on the model from the last call to the first: its bottom middle goes to the
        // origin, is scaled, and then lands at (667, 750), the middle of the lower edge.
        canvas.Translate(667, 750);
        canvas.Scale(Busy.CharacterScale / LayeredCharacter.Unit);
        canvas.Translate(-data.Mesh.Middle, -data.Mesh.Model.Size.Height);
        puppet.Draw(canvas, Color.White);
        canvas.Restore();

        for (var i = 0; i < Busy.Captions; i++)
        {
            var place = Busy.CaptionPlace(i);
            // DrawText takes the baseline and not the top of the text, hence the 20 added.
            canvas.DrawText(Busy.Caption(i), place.X, place.Y + 20, SKTextAlign.Left, font, paint);
        }
        for (var i = 0; i < Busy.Icons; i++)
        {
            var place = Busy.IconPlace(i, time);
            canvas.Save();
            canvas.Translate(place.X, place.Y);
            canvas.RotateDegrees(Busy.IconTurn(i, time));
            canvas.Scale(Busy.IconScale(i, time));
            // The 96 by 96 square lies around the origin, so the icon turns and grows about its
            // centre.
            Picture(canvas, Busy.IconSprites[i % Busy.IconSprites.Length], -48, -48, 96, 96);
            canvas.Restore();
        }
        for (var i = 0; i < Busy.Sparks; i++)
        {
            var place = Busy.SparkPlace(i, time);
            sources[i] = Busy.Spark.Source;
            // A scale of .2 without rotation; the place is where the spark's top left corner goes.
            sparks[i] = new(.2f, 0, place.X, place.Y);
        }
        canvas.DrawAtlas(Busy.Spark.Texture.Image, sources, sparks, smooth, paint);
    }

    void Picture(SKCanvas canvas, Sprite sprite, float left, float top, float width, float height)
    {
        // The captions depend on this too: a new SKPaint is black, and the background drawn before
        // them leaves it white.
        paint.Color = SKColors.White;
        float x = width / sprite.Size.Width,
            y = height / sprite.Size.Height;
        // Box is the part of the sprite's full size that Source fills. With a sprite 100 wide
        // drawn 50 wide, x is .5, and a Box.Left of 10 lands 5 to the right of left.
        var to = new SKRect(
            left + sprite.Box.Left * x,
            top + sprite.Box.Top * y,
            left + sprite.Box.Right * x,
            top + sprite.Box.Bottom * y
        );
        canvas.DrawImage(sprite.Texture.Image, sprite.Source, to, smooth, paint);
    }

    public void Dispose()
    {
        paint.Dispose();
        font.Dispose();
        soft.Dispose();
    }
}
