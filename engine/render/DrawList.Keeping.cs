namespace Engine;

// A graphic can be drawn ahead of its turn, into the still picture, as long as nothing that is drawn anew lies below it.
sealed partial class DrawList
{
    /// <summary>Frames for which a graphic that spoiled a picture has to stand still before it is taken out of its turn again.</summary>
    const int RestlessPatience = 400;

    /// <summary>What any graphic costs however small it is, in screens.</summary>
    const float LeastCost = .002f;

    readonly ScreenCells drawnAnew = new();

    /// <summary>Draws the screen, frame after frame: what has long stood still is kept as one picture.</summary>
    public void DrawKeeping(in DrawTarget target, StillPicture still)
    {
        if (still.Draw(this, target))
            Play(target, new() { End = count }, kept: false);
        else
            Draw(target);
    }

    public void DrawKept(in DrawTarget target) => Play(target, new() { End = count }, kept: true);

    /// <summary>An effect needs all that lies below it drawn anew.</summary>
    public bool HasEffects
    {
        get
        {
            for (int i = 0; i < partCount; i++)
                if (parts[i].Effects.Any)
                    return true;
            return false;
        }
    }

    /// <summary>How many of the kept graphics are unchanged and still have nothing but kept ones below them.</summary>
    public int CountSoundlyKept()
    {
        drawnAnew.Clear(Width, Height);
        int number = 0;
        foreach (ref var command in commands.AsSpan(0, count))
        {
            if (!command.IsKept)
                drawnAnew.Add(command.Box);
            else if (drawnAnew.Touches(command.Box))
                command.IsRestless = true;
            else
                number++;
        }
        return number;
    }

    /// <summary>Finds what could be kept after standing still for so many frames, and what drawing that costs, in screens.</summary>
    /// <param name="keep">Marks just these as kept.</param>
    public (int Count, float Cost) FindStill(int frames, bool keep)
    {
        drawnAnew.Clear(Width, Height);
        int number = 0;
        float cost = 0;
        for (int i = 0; i < count; i++)
        {
            ref var command = ref commands[i];
            bool isInTurn = number == i;
            int patience =
                command.IsKept ? 0
                : command.IsRestless && !isInTurn ? RestlessPatience
                : frames;
            bool isStill = command.Still >= patience && !drawnAnew.Touches(command.Box);
            if (keep)
                command.IsKept = isStill;
            if (!isStill)
            {
                drawnAnew.Add(command.Box);
                continue;
            }
            number++;
            cost += LeastCost + command.Box.Width * command.Box.Height / (Width * Height);
        }
        return (number, cost);
    }

    public void KeepNothing()
    {
        foreach (ref var command in commands.AsSpan(0, count))
            command.IsKept = false;
    }
}
