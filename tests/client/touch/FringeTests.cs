namespace Tests.Client.Touch;

using Engine;
using Shouldly;
using SkiaSharp;
using Tests.Screens;
using Xunit;

public sealed class FringeTests
{
    /// <summary>Her lines tell of both eyes, which the hair must not cover then.</summary>
    [Theory]
    [InlineData("portraits/pirro")]
    [InlineData("outfits/pirro_stage")]
    public void Pirro_shows_the_hidden_eye_with_one_face_only(string person)
    {
        using var stage = new Stage();
        var data = CharacterData.Load(person)!;
        int WhiteOfTheHiddenEye(string face)
        {
            var pirro = new Puppet(data.Mesh, data.Motions, 1);
            pirro.Play(0, face);
            for (var i = 0; i < 60; i++)
                pirro.Advance(1 / 60f);
            pirro.EndBlink();
            using var picture = new SKBitmap(900, 1200);
            using (var canvas = new SKCanvas(picture))
                pirro.Draw(canvas, Color.White);
            var eyes = data.Mesh.Model.Find("eyes_open")!.Place;
            return (
                from x in Enumerable.Range((int)eyes.MidX + 10, (int)eyes.Width / 2)
                from y in Enumerable.Range((int)eyes.Top, (int)eyes.Height)
                let colour = picture.GetPixel(x, y)
                where colour is { Red: > 240, Green: > 235, Blue: > 230 }
                select colour
            ).Count();
        }

        WhiteOfTheHiddenEye("smile").ShouldBe(0);
        WhiteOfTheHiddenEye("both_eyes").ShouldBeGreaterThan(50);
    }
}
