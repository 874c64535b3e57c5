namespace Pack;

using Engine;
using SkiaSharp;

/// <summary>A person before the camera: lives on, and makes a gesture when its cue comes.</summary>
sealed class Actor
{
    readonly Puppet person;
    readonly string face,
        gesture;
    readonly float cue,
        top;
    float time;

    public Actor(string drawing, string face, string gesture, float cue)
    {
        var data = CharacterData.Load(drawing)!;
        // Or all of a group would blink and breathe as one.
        var seed = drawing.Sum(letter => letter);
        person = new Puppet(data.Mesh, data.Motions, seed);
        this.face = face;
        this.gesture = gesture;
        this.cue = cue;
        // Some heads are much higher than others, hair counted.
        top = data
            .Mesh.Model.Parts.Where(p => p.Name is "hair_front" or "hair_back" or "head" or "accessory")
            .Min(p => p.Place.Top);
        person.Play(0, face);
        person.Play(Puppet.MainSlots, "待機ループ04");
        for (var i = 0; i < 30; i++)
            person.Advance(1f / Film.Rate);
    }

    /// <summary>Draws the next frame, the top of the hair at a height, the head in the middle of <paramref name="x"/>.</summary>
    public void Draw(SKCanvas canvas, float x, float top, float scale, Color? light = null)
    {
        person.Advance(1f / Film.Rate);
        if (time <= cue && (time += 1f / Film.Rate) > cue)
        {
            // Anew: a laugh that began before the lights came on would soon be over.
            person.Play(0, face);
            person.Play(Puppet.MainSlots + 1, gesture);
        }
        canvas.Save();
        canvas.Translate(x, top);
        canvas.Scale(scale);
        canvas.Translate(-person.Model.Head.X, -this.top);
        person.Draw(canvas, light ?? Color.White);
        canvas.Restore();
    }
}

/// <summary>The seven, or others, dancing in a row; the middle ones stand in front.</summary>
sealed class Company
{
    static readonly string[] poses = ["dance011_1", "dance011_2", "win", "dance011_1", "critical3", "dance011_2"];

    readonly Dancer[] dancers;

    /// <param name="tempo">Beats a minute of the music.</param>
    /// <param name="names">Their drawings; the seven if there are none.</param>
    public Company(float tempo, int shift = 0, params string[] names) =>
        dancers = [
            .. (names.Length > 0 ? names : People.Names.Take(7)).Select(
                (name, i) =>
                {
                    var dancer = new Dancer(DancerModel.Load("dancers/" + name)!) { Tempo = tempo, Groove = .9f };
                    var first = (i % 2 + shift) % poses.Length;
                    dancer.Dance([.. poses.Skip(first), .. poses.Take(first)], 2);
                    return dancer;
                }
            ),
        ];

    public void Draw(SKCanvas canvas, float floor, float scale, Color light, float middle = Film.Width / 2f)
    {
        foreach (var dancer in dancers)
            dancer.Advance(1f / Film.Rate);
        var centre = (dancers.Length - 1) / 2f;
        // From the outer ones to the one in the middle.
        foreach (var at in Enumerable.Range(0, dancers.Length).OrderByDescending(at => MathF.Abs(at - centre)))
        {
            float off = at - centre,
                near = 1 - .07f * MathF.Abs(off);
            canvas.Save();
            canvas.Translate(middle + off * 440 * scale * (1 - .04f * MathF.Abs(off)), floor - 45 * scale * MathF.Abs(off));
            canvas.Scale(scale * near);
            canvas.Translate(-DancerModel.Middle, -DancerModel.Floor);
            dancers[at].Draw(canvas, light);
            canvas.Restore();
        }
    }
}
