namespace Pack.Story;

/// <summary>The places on the stage, with the story player's numbers.</summary>
enum Place
{
    Left,
    CloseUp,
    Right,
    Centre,
}

/// <summary>Somebody who has entered the scene. The screen has room for two, so others wait unseen until they act.</summary>
sealed record Actor(string Who, Place Wanted)
{
    public Place? Shown { get; set; }

    /// <summary>The line on which this person last did something.</summary>
    public int LastActive { get; set; }

    /// <summary>The line on which this person came back, so that what follows fits each branch before it.</summary>
    public int CameBack { get; set; }
    public bool HasAura { get; set; }
}

/// <summary>What the screen shows at a point of a screenplay, as far as the rows after it depend on it.</summary>
sealed record Stage
{
    public List<Actor> Actors { get; private init; } = [];
    public Dictionary<string, string> Faces { get; private init; } = [];
    public Dictionary<string, char> Arms { get; private init; } = [];

    /// <summary>Where those are seen whom the place's picture shows.</summary>
    public Dictionary<string, Place> Pictured { get; private init; } = [];

    /// <summary>The effects that last until they are ended.</summary>
    public HashSet<string> Effects { get; private init; } = [];
    public bool HasPlace { get; set; }
    public string? Ambience { get; set; }
    public string? Still { get; set; }

    /// <summary>A fade or the blinds cover the stage.</summary>
    public bool IsCovered { get; set; }

    /// <summary>The place has changed under the cover and has not been seen yet.</summary>
    public bool IsPlaceUnseen { get; set; }
    public bool IsInChat { get; set; }
    public bool IsInCall { get; set; }

    public Actor? Find(string who) => Actors.Find(actor => actor.Who == who);

    public string FaceOf(string who) => Faces.GetValueOrDefault(who, "neutral");

    public Stage Copy() =>
        this with
        {
            Actors = Actors.ConvertAll(actor => actor with { }),
            Faces = new(Faces),
            Arms = new(Arms),
            Pictured = new(Pictured),
            Effects = [.. Effects],
        };
}
