namespace Engine;

using SkiaSharp;

/// <summary>Graphics that one still picture could hold, how much they may cover, and what drawing them costs, in screens.</summary>
record struct StillGraphics(int Count, float Area, float Cost);

// A graphic can be drawn ahead of its turn, into the still picture below, as long as nothing that is drawn anew lies below it.
// It can wait for the still picture above as long as nothing that is drawn anew lies between the two.
sealed partial class DrawList
{
    /// <summary>What any picture costs however small it is, in screens. Texts share theirs, and are drawn at one go.</summary>
    const float LeastCost = .02f;

    readonly ScreenCells drawnAnew = new(),
        drawnStill = new();

    /// <summary>Where the graphics may lie that the last search has found; can be asked once.</summary>
    public IEnumerable<SKRect> TakeStillPieces() => drawnStill.TakeRectangles();

    /// <summary>Draws the screen, frame after frame: what has long stood still is kept in two pictures.</summary>
    public void DrawKeeping(in DrawTarget target, StillPicture below, StillPicture above)
    {
        below.Renew(this, target);
        above.Renew(this, target);
        int start = StartOfKeepable,
            top = count;
        while (top > start && commands[top - 1].Layer != DrawLayer.Above)
            top--;
        if (LastWithEffects is >= 0 and var part)
            DrawThrough(target, part, 0);
        below.Show(target);
        Play(target, new() { Start = start, End = top }, DrawLayer.Anew);
        above.Show(target);
        Play(target, new() { Start = top, End = count }, DrawLayer.Anew);
    }

    public void DrawKept(in DrawTarget target, DrawLayer layer) => Play(target, new() { End = count }, layer);

    /// <summary>The uppermost part with effects, or -1.</summary>
    int LastWithEffects
    {
        get
        {
            var part = partCount - 1;
            while (part >= 0 && !parts[part].Effects.Any)
                part--;
            return part;
        }
    }

    /// <summary>An effect needs all that lies below it drawn anew.</summary>
    int StartOfKeepable => LastWithEffects is >= 0 and var part ? parts[part].End : 0;

    /// <summary>Something is drawn before this picture, which then has to be clear where nothing is kept.</summary>
    public bool IsOverOthers(DrawLayer layer) => layer == DrawLayer.Above || StartOfKeepable > 0;

    /// <summary>The picture below is made from the lowest graphic upwards, the one above from the uppermost downwards.</summary>
    ref DrawCommand InTurn(int at, int start, DrawLayer layer) =>
        ref commands[layer == DrawLayer.Below ? at : count - 1 - (at - start)];

    /// <summary>How many of the kept graphics are unchanged and still have nothing that is drawn anew between them and the rest of their picture.</summary>
    public int CountSoundlyKept(DrawLayer layer)
    {
        ForgetTorn();
        drawnAnew.Clear(Width, Height);
        int number = 0,
            start = StartOfKeepable;
        for (var i = start; i < count; i++)
        {
            ref var command = ref InTurn(i, start, layer);
            command.IsFound = command.Layer == layer;
            if (!command.IsFound)
                AddAnew(command, layer, number);
            else if (drawnAnew.Touches(command.Box))
                // What moves there may come back soon.
                command.Still = 0;
            else
                number++;
        }
        return TearsFades(layer) ? 0 : number;
    }

    /// <summary>Finds what could be kept after standing still for so many frames.</summary>
    /// <param name="keep">Marks just these as kept.</param>
    public StillGraphics FindStill(DrawLayer layer, int frames, bool keep)
    {
        StillGraphics found;
        ForgetTorn();
        do found = FindStill(layer, frames);
        while (TearsFades(layer));
        if (!keep)
            return found;
        KeepNothing(layer);
        foreach (ref var command in commands.AsSpan(StartOfKeepable..count))
            if (command.IsFound)
                command.Layer = layer;
        return found;
    }

    StillGraphics FindStill(DrawLayer layer, int frames)
    {
        drawnAnew.Clear(Width, Height);
        drawnStill.Clear(Width, Height);
        var found = new StillGraphics();
        var start = StartOfKeepable;
        var isOverOthers = IsOverOthers(layer);
        for (var i = start; i < count; i++)
        {
            ref var command = ref InTurn(i, start, layer);
            command.IsFound =
                (command.Layer == layer || command.Still >= frames)
                && (layer == DrawLayer.Below || command.Layer != DrawLayer.Below)
                && !(isOverOthers && command.Graphic.Material?.AddsLight == true)
                && !IsTorn(command, layer)
                && !drawnAnew.Touches(command.Box);
            if (!command.IsFound)
            {
                AddAnew(command, layer, found.Count);
                continue;
            }
            drawnStill.Add(command.Box);
            found.Cost += (command.Graphic is Text ? 0 : LeastCost) + Area(command.Box) / (Width * Height);
            found.Count++;
        }
        found.Area = drawnStill.Share;
        return found;
    }

    /// <summary>What comes after all that is kept in the picture above is drawn on top of it.</summary>
    void AddAnew(in DrawCommand command, DrawLayer layer, int keptSoFar)
    {
        if (layer == DrawLayer.Below || keptSoFar > 0)
            drawnAnew.Add(command.Box);
    }

    /// <summary>What fades at the edge of a list does so as one picture: if a part of it is drawn at another time, the rest shines through it.</summary>
    /// <returns>Whether what was found would tear the fades of a mask apart; all such masks are marked.</returns>
    bool TearsFades(DrawLayer layer)
    {
        foreach (ref var command in commands.AsSpan(StartOfKeepable..count))
            if (!command.IsFound && Fades(command))
                clips[command.FadingClip].FadesAnew = true;
        foreach (ref var command in commands.AsSpan(StartOfKeepable..count))
            if (command.IsFound && IsTorn(command, layer))
                return true;
        return false;
    }

    /// <summary>The picture above would part what is drawn anew before it from what is drawn anew after it, even where it fades nowhere itself.</summary>
    bool IsTorn(in DrawCommand command, DrawLayer layer) =>
        command.FadingClip >= 0 && clips[command.FadingClip].FadesAnew && (layer == DrawLayer.Above || Fades(command));

    void ForgetTorn()
    {
        foreach (ref var clip in clips.AsSpan(0, clipCount))
            clip.FadesAnew = false;
    }

    /// <summary>Whether a part of it lies where its mask, or one around that, fades.</summary>
    bool Fades(in DrawCommand command)
    {
        var clip = command.FadingClip;
        while (clip >= 0 && Unfaded(clip).Contains(command.Box))
            clip = FadingClipAround(clip);
        return clip >= 0;
    }

    public void KeepNothing(DrawLayer layer)
    {
        foreach (ref var command in commands.AsSpan(0, count))
            if (command.Layer == layer)
                command.Layer = DrawLayer.Anew;
    }
}
