using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Dancer
{
    /// <summary>No pose or leap reaches beyond it, in the units of the drawing.</summary>
    internal static readonly SKRect Bounds = new(-150, -250, 1050, 1200);

    readonly NetPainter _painter = new();
    SKPoint[] _corners = [],
        _pixels = [];
    ushort[] _indices = [];
    bool[] _hangs = [];
    bool _stale = true,
        _settled;
    Spring _hang = new(1.7f, .3f);
    float _swing,
        _nextBlink = 2,
        _blinkUntil;

    void StartDrawing()
    {
        int n = _model.Pieces.Length;
        _corners = new SKPoint[n * 4];
        _pixels = new SKPoint[n * 4];
        _indices = new ushort[n * 6];
        _hangs = [.. _model.Joints.Select(j => j.Name is "tail_l" or "tail_r" or "sash" or "hair_back")];
        for (int i = 0; i < n; i++)
        {
            // One pixel more on each side: the clear border makes edges smooth.
            var s = _model.Pieces[i].Source;
            _pixels[i * 4] = new(s.Left - 1, s.Top - 1);
            _pixels[i * 4 + 1] = new(s.Right + 1, s.Top - 1);
            _pixels[i * 4 + 2] = new(s.Left - 1, s.Bottom + 1);
            _pixels[i * 4 + 3] = new(s.Right + 1, s.Bottom + 1);
        }
    }

    /// <summary>Hair, coat tails and sashes trail behind the body.</summary>
    void Swing(float seconds)
    {
        float x = _frames[_neck].Translation.X;
        if (_settled && seconds < .5f)
            _hang.Follow(x, seconds);
        else
            _hang.Settle(x);
        _settled = true;
        _swing = Math.Clamp(-_hang.Lag(x) * .22f, -16, 16) * MathF.PI / 180;
        if (_time > _nextBlink)
        {
            _blinkUntil = _time + .11f;
            _nextBlink = _time + 2.2f + 1.9f * MathF.Sin(_time * 7);
        }
    }

    /// <summary>Draws the dancer in the units of its drawing: floor and middle are those of <see cref="DancerModel"/>.</summary>
    public void Draw(SKCanvas canvas, Color color)
    {
        if (color.A <= 0)
            return;
        if (_stale)
            MakeNet();
        _painter.Draw(canvas, _model.Texture, 1, Bounds, color, staysSmall: true);
    }

    void MakeNet()
    {
        _stale = false;
        int next = 0;
        for (int layer = 0; layer < 2; layer++)
        for (int i = 0; i < _model.Pieces.Length; i++)
        {
            ref readonly var piece = ref _model.Pieces[i];
            var pose = Progress(0) < .5f ? _last : _to;
            if (pose.Front[piece.Joint] != (layer == 1) || !Shows(piece))
                continue;
            PlacePiece(i, piece);
            int c = i * 4;
            _indices[next] = (ushort)c;
            _indices[next + 1] = (ushort)(c + 1);
            _indices[next + 2] = (ushort)(c + 2);
            _indices[next + 3] = (ushort)(c + 1);
            _indices[next + 4] = (ushort)(c + 3);
            _indices[next + 5] = (ushort)(c + 2);
            next += 6;
        }
        Array.Clear(_indices, next, _indices.Length - next);
        _painter.SetNet(_corners, _pixels, null, _indices);
    }

    bool Shows(in DancerModel.Piece piece)
    {
        if (piece.Feature == null)
            return true;
        // Faces change as the movement starts, hands and feet in its middle.
        bool face = piece.Feature is "eyes" or "brows" or "mouth";
        string shown = (Progress(0) < (face ? .15f : .5f) ? _last : _to).Shown.GetValueOrDefault(piece.Feature, "");
        if (piece.Feature == "eyes" && shown == "open" && _time < _blinkUntil)
            shown = "closed";
        return piece.Shown == shown;
    }

    void PlacePiece(int i, in DancerModel.Piece piece)
    {
        var frame = Matrix3x2.CreateScale(_now[piece.Joint].StretchX, _now[piece.Joint].StretchY) * _frames[piece.Joint];
        if (_hangs[piece.Joint])
            frame = Matrix3x2.CreateRotation(_swing) * frame;
        var p = piece.Place;
        float edge = p.Width / piece.Source.Width;
        Put(i * 4, p.Left - edge, p.Top - edge, frame);
        Put(i * 4 + 1, p.Right + edge, p.Top - edge, frame);
        Put(i * 4 + 2, p.Left - edge, p.Bottom + edge, frame);
        Put(i * 4 + 3, p.Right + edge, p.Bottom + edge, frame);
    }

    void Put(int corner, float x, float y, in Matrix3x2 frame)
    {
        var p = Vector2.Transform(new(x, y), frame);
        _corners[corner] = new(p.X, p.Y);
    }
}
