namespace Pack.Story;

sealed partial class Compiler
{
    /// <summary>
    /// How people stand and hold their arms with each face: a posture and patterns of portraits/motions.xml. One gesture holds as
    /// long as it suits the face; else the first is taken.
    /// </summary>
    static readonly (string Face, string Posture, string Arms)[] bearings =
    [
        ("neutral", "straight", "AD"),
        ("smile", "lean_in", "BE"),
        ("laugh", "straight", "E"),
        ("proud", "tall", "BC"),
        ("angry", "lean_in", "C"),
        ("worried", "slump", "D"),
        ("surprised", "lean_back", "E"),
        ("sleepy", "slump", "AD"),
        ("closed", "weight_right", "DAB"),
    ];

    static readonly string[] faces = [.. bearings.Select(one => one.Face)];

    static readonly string[] gestures =
    [
        "bow",
        "nod",
        "shake_head",
        "wave",
        "point",
        "shrug",
        "jump",
        "offer",
        "startle",
        "sigh",
        "think",
        "cheer",
    ];

    /// <summary>In the order of the player's emotion marks, from 1.</summary>
    static readonly string[] marks = ["romance", "surprise", "anger", "sad", "happy", "fun", "gloomy"];

    /// <summary>In place of a person's number.</summary>
    const string Everybody = "0";

    Stage stage = new();

    bool DirectPeople(Cue cue)
    {
        switch (cue.Name, cue.Words)
        {
            case ("enter", [var who, var place, var face]):
                Enter(who, PlaceOf(place), face);
                break;
            case ("pictured", [var who, var place]):
                NumberOf(who);
                stage.Pictured[who] = PlaceOf(place);
                break;
            case ("exit", [var who]):
                NumberOf(who);
                if (stage.Find(who) is not { } leaving)
                    break;
                if (leaving.CameBack > leaving.LastActive)
                    throw Fault(
                        $"after one of the branches above, {who} comes back only to leave: let each end with the same people"
                    );
                Hide(leaving);
                stage.Actors.Remove(leaving);
                break;
            case ("face", [var who, var face]):
                stage.Faces[who] = faces[OneOf(face, faces)];
                ShowFace(who);
                break;
            case ("gesture", [var who, var gesture]):
                OneOf(gesture, gestures);
                if (!BringOn(who))
                    break;
                Move(who, gesture);
                // The player repeats a recorded gesture with every line, so it is taken off the record at once.
                Move(who);
                break;
            case ("mark", [var who, var mark]):
                var feeling = OneOf(mark, marks) + 1;
                if (!BringOn(who))
                    break;
                // Directly after a line, the player would show the mark together with that line.
                if (script.Rows[^1].Keyword == "text")
                    Emit("label");
                Emit("chara_effect", NumberOf(who), feeling);
                break;
            case ("aura", [var who, "off"]):
                RemoveAura(OnStage(who));
                break;
            case ("aura", [var who, var colour]):
                BringOn(who);
                OnStage(who).HasAura = true;
                Emit("chara_aura_on", NumberOf(who), OneOf(colour, "black", "purple"));
                break;
            case ("tint", [var who, "off"]):
                Emit("chara_color", NumberOf(who), "FFFFFF");
                break;
            case ("tint", [var who, { Length: 6 } colour]) when colour.All(char.IsAsciiHexDigit):
                Emit("chara_color", NumberOf(who), colour);
                break;
            case ("costume", [var who, var costume]):
                if (!People.Costumes.Any(known => known.Number == NumberOf(who) && known.Costume == Amount(costume)))
                    throw Fault($"{who} has no costume {costume}");
                Emit("set_custom_chara", NumberOf(who), NumberOf(who), costume);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>A person's face, the arms and the posture that go with it, and a gesture.</summary>
    void Move(string who, string gesture = "")
    {
        var face = stage.FaceOf(who);
        Emit("chara_motion", NumberOf(who), $"{face}/{gesture}/{BearingWith(face).Posture}/{ArmsOf(who, face)}");
    }

    (string Face, string Posture, string Arms) BearingWith(string face) => bearings[OneOf(face, faces)];

    char ArmsOf(string who, string face)
    {
        var suitable = BearingWith(face).Arms;
        if (!stage.Arms.TryGetValue(who, out var arms) || !suitable.Contains(arms))
            stage.Arms[who] = arms = suitable[0];
        return arms;
    }

    void ShowFace(string who)
    {
        Move(who);
        // Directly before a line the player would wait with it until that person speaks.
        Emit("chara_face", NumberOf(who), stage.FaceOf(who));
    }

    Place PlaceOf(string word) => (Place)OneOf(word, "left", "close", "right", "center");

    Actor OnStage(string who) => stage.Find(who) ?? throw Fault($"{who} has not entered");

    void Enter(string who, Place place, string face)
    {
        NumberOf(who);
        stage.Faces[who] = faces[OneOf(face, faces)];
        stage.Arms.Remove(who);
        if (stage.Find(who) is { } present)
        {
            Hide(present);
            stage.Actors.Remove(present);
        }
        stage.Actors.Add(new(who, place));
        BringOn(who);
    }

    /// <summary>
    /// Makes somebody who has entered visible; false for anybody else. The centre holds one person alone, so whoever
    /// stands there steps aside for a second, and a third takes the place of the one who has been quiet longest.
    /// </summary>
    bool BringOn(string who)
    {
        NumberOf(who);
        if (stage.Find(who) is not { } actor)
            return false;
        RevealPlace();
        actor.LastActive = line;
        if (actor.Shown != null)
            return true;
        var others = stage.Actors.FindAll(other => other.Shown != null);
        var place = actor.Wanted;
        if (place == Place.CloseUp)
            others.ForEach(Hide);
        else if (others is [var other])
        {
            if (place == Place.Centre)
                place = Place.Right;
            if (other.Shown is Place.Centre or Place.CloseUp)
                Show(other, Opposite(place));
            else
                place = Opposite(other.Shown!.Value);
        }
        else if (others.MinBy(each => each.LastActive) is { } quietest)
        {
            place = quietest.Shown!.Value;
            Hide(quietest);
        }
        Show(actor, place);
        return true;
    }

    static Place Opposite(Place side) => side == Place.Left ? Place.Right : Place.Left;

    void Show(Actor actor, Place place)
    {
        var number = NumberOf(actor.Who);
        RemoveAura(actor);
        actor.Shown = place;
        Emit("chara_pos", number, (int)place);
        ShowFace(actor.Who);
        Emit("chara_on", number);
        Needs($"emote/chara{number:000}");
    }

    void Hide(Actor actor)
    {
        RemoveAura(actor);
        if (actor.Shown == null)
            return;
        // The screen holds two people: if both leave, one right after the other, they do so together.
        if (script.Rows.LastOrDefault() is { Keyword: "chara_off", Args: [_] } before)
            before.Args[0] = Everybody;
        Emit("chara_off", NumberOf(actor.Who));
        actor.Shown = null;
    }

    void RemoveAura(Actor actor)
    {
        if (actor.HasAura)
            Emit("chara_aura_off", NumberOf(actor.Who));
        actor.HasAura = false;
    }

    /// <summary>Moves people so that they stand as on another stage, which holds from here on.</summary>
    void ChangeStageTo(Stage target)
    {
        if (target.Still != stage.Still)
            throw Fault("all branches must end with the same still");
        foreach (var actor in stage.Actors.Where(actor => actor.Shown != target.Find(actor.Who)?.Shown))
            Hide(actor);
        foreach (var actor in target.Actors)
            if (actor.Shown is { } place && stage.Find(actor.Who)?.Shown != place)
            {
                Show(actor with { HasAura = false }, place);
                actor.CameBack = line;
            }
        // An effect that only some branches start must still be ended later.
        target.Effects.UnionWith(stage.Effects);
        stage = target;
    }
}
