namespace Engine;

using System.Numerics;
using SkiaSharp;

public sealed partial class Dancer
{
    /// <summary>No pose or leap reaches beyond it, in the units of the drawing.</summary>
    internal static readonly SKRect Bounds = new(-150, -250, 1050, 1200);

    readonly NetPainter painter = new();
    SKPoint[] corners = [],
        pixels = [];
    ushort[] indices = [];
    bool[] hangs = [];
    bool stale = true,
        settled;
    Spring hang = new(1.7f, .3f);
    float swing,
        nextBlink = 2,
        blinkUntil;

    /// <summary>Seconds until the eyes shut for the first time: dancers side by side would blink together.</summary>
    internal float FirstBlink
    {
        init => nextBlink = value;
    }

    void StartDrawing()
    {
        var n = model.Pieces.Length;
        corners = new SKPoint[n * 4];
        pixels = new SKPoint[n * 4];
        indices = new ushort[n * 6];
        hangs = [.. model.Joints.Select(j => j.Name is "tail_l" or "tail_r" or "sash" or "hair_back")];
        for (var i = 0; i < n; i++)
        {
            // One pixel more on each side: the clear border makes edges smooth.
            var s = model.Pieces[i].Source;
            pixels[i * 4] = new(s.Left - 1, s.Top - 1);
            pixels[i * 4 + 1] = new(s.Right + 1, s.Top - 1);
            pixels[i * 4 + 2] = new(s.Left - 1, s.Bottom + 1);
            pixels[i * 4 + 3] = new(s.Right + 1, s.Bottom + 1);
        }
    }

    /// <summary>Hair, coat tails and sashes trail behind the body.</summary>
    void Swing(float seconds)
    {
        var x = frames[neck].Translation.X;
        if (settled && seconds < .5f)
            hang.Follow(x, seconds);
        else
            hang.Settle(x);
        settled = true;
        swing = Math.Clamp(-hang.Lag(x) * .22f, -16, 16) * MathF.PI / 180;
        if (time > nextBlink)
        {
            blinkUntil = time + .11f;
            nextBlink = time + 2.2f + 1.9f * MathF.Sin(time * 7);
        }
    }

    /// <summary>Draws the dancer in the units of its drawing: floor and middle are those of <see cref="DancerModel"/>.</summary>
    public void Draw(SKCanvas canvas, Color color)
    {
        if (color.A <= 0)
            return;
        if (stale)
            MakeNet();
        painter.Draw(canvas, model.Texture, 1, Bounds, color, staysSmall: true);
    }

    void MakeNet()
    {
        stale = false;
        var next = 0;
        for (var layer = 0; layer < 2; layer++)
        for (var i = 0; i < model.Pieces.Length; i++)
        {
            ref readonly var piece = ref model.Pieces[i];
            var pose = Progress(0) < .5f ? last : to;
            if (pose.Front[piece.Joint] != (layer == 1) || !Shows(piece))
                continue;
            PlacePiece(i, piece);
            var c = i * 4;
            indices[next] = (ushort)c;
            indices[next + 1] = (ushort)(c + 1);
            indices[next + 2] = (ushort)(c + 2);
            indices[next + 3] = (ushort)(c + 1);
            indices[next + 4] = (ushort)(c + 3);
            indices[next + 5] = (ushort)(c + 2);
            next += 6;
        }
        Array.Clear(indices, next, indices.Length - next);
        painter.SetNet(corners, pixels, null, indices);
    }

    bool Shows(in DancerModel.Piece piece)
    {
        if (piece.Feature == null)
            return true;
        // Faces change as the movement starts, hands and feet in its middle.
        var face = piece.Feature is "eyes" or "brows" or "mouth";
        var shown = (Progress(0) < (face ? .15f : .5f) ? last : to).Shown.GetValueOrDefault(piece.Feature, "");
        if (piece.Feature == "eyes" && shown == "open" && time < blinkUntil)
            shown = "closed";
        return piece.Shown == shown;
    }

    void PlacePiece(int i, in DancerModel.Piece piece)
    {
        var frame = Matrix3x2.CreateScale(now[piece.Joint].StretchX, now[piece.Joint].StretchY) * frames[piece.Joint];
        if (hangs[piece.Joint])
            frame = Matrix3x2.CreateRotation(swing) * frame;
        var p = piece.Place;
        var edge = p.Width / piece.Source.Width;
        Put(i * 4, p.Left - edge, p.Top - edge, frame);
        Put(i * 4 + 1, p.Right + edge, p.Top - edge, frame);
        Put(i * 4 + 2, p.Left - edge, p.Bottom + edge, frame);
        Put(i * 4 + 3, p.Right + edge, p.Bottom + edge, frame);
    }

    void Put(int corner, float x, float y, in Matrix3x2 frame)
    {
        var p = Vector2.Transform(new(x, y), frame);
        corners[corner] = new(p.X, p.Y);
    }
}
