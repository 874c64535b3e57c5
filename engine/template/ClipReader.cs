namespace Engine;

using System.Numerics;

/// <summary>Reads clips out of templates.</summary>
sealed class ClipReader(Action<Place, string> report)
{
    static readonly Dictionary<string, TrackKind> kinds = new()
    {
        ["pos"] = TrackKind.Pos,
        ["shift"] = TrackKind.Shift,
        ["size"] = TrackKind.Size,
        ["turn"] = TrackKind.Turn,
        ["scale"] = TrackKind.Scale,
        ["alpha"] = TrackKind.Alpha,
        ["color"] = TrackKind.Color,
        ["shown"] = TrackKind.Shown,
        ["sprite"] = TrackKind.Sprite,
    };

    public Clip Read(Markup element)
    {
        Known(element, "name", "loop", "length");
        var tracks = new List<Track>();
        var events = new List<ClipEvent>();
        foreach (var child in element.Children)
        {
            if (child.Name == "track")
            {
                if (ReadTrack(child) is { } track)
                    tracks.Add(track);
            }
            else if (child.Name == "event")
                events.Add(ReadEvent(child));
            else
                report(child.Place, $"a clip has no <{child.Name}>");
        }
        if (element["name"] == null)
            report(element.Place, "a clip needs a name");
        if (element["loop"] is { } loop and not ("true" or "false"))
            report(element.PlaceOf("loop"), $"loop cannot be \"{loop}\"");
        events.Sort(static (a, b) => a.Time.CompareTo(b.Time));
        return new(element["name"] ?? "", [.. tracks])
        {
            Loop = element["loop"] == "true",
            Length = element["length"] == null ? 0 : Number(element, "length"),
            Events = [.. events],
            Place = element.Place,
        };
    }

    ClipEvent ReadEvent(Markup element)
    {
        Known(element, "at", "call", "value");
        return new(Number(element, "at"), element["call"] ?? "", element["value"]) { Place = element.Place };
    }

    Track? ReadTrack(Markup element)
    {
        Known(element, "node", "set", "keys");
        var set = element["set"] ?? "";
        int? axis = null;
        if (set.EndsWith(".x") || set.EndsWith(".y"))
        {
            axis = set[^1] - 'x';
            set = set[..^2];
        }
        var field = set == "fill" ? ".fill" : set;
        if (!kinds.TryGetValue(set, out var kind))
            kind = TrackKind.Field;
        if (
            (kind == TrackKind.Field && !field.Contains('.'))
            || (axis != null && kind > TrackKind.Size && kind != TrackKind.Scale)
        )
        {
            report(element.PlaceOf("set"), $"a track cannot set \"{element["set"]}\"");
            return null;
        }
        var keys = new List<ClipKey>();
        foreach (
            var text in (element["keys"] ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
        )
        {
            if (ReadKey(kind, axis != null, Values.Split(text)) is not { } key)
            {
                report(element.PlaceOf("keys"), $"a key cannot be \"{text}\"");
                continue;
            }
            if (keys.Count > 0 && key.Time < keys[^1].Time)
                report(element.PlaceOf("keys"), $"key \"{text}\" lies before the one in front of it");
            else
                keys.Add(key);
        }
        if (keys.Count == 0)
        {
            report(element.Place, "a track needs keys");
            return null;
        }
        return new(element["node"] ?? "", kind, [.. keys])
        {
            Axis = axis,
            Field = kind == TrackKind.Field ? field : "",
            Place = element.Place,
        };
    }

    static ClipKey? ReadKey(TrackKind kind, bool single, string[] parts)
    {
        if (parts.Length < 2 || !Values.Number(parts[0], out var time) || time < 0)
            return null;
        if (kind == TrackKind.Sprite)
            return parts.Length == 2 ? new(time, default, Curve.Step, parts[1]) : null;
        Vector4 value;
        var used = 2;
        if (kind == TrackKind.Color)
        {
            if (!Color.TryParse(parts[1], out var color))
                return null;
            value = new(color.R, color.G, color.B, color.A);
        }
        else if (parts[1] is "true" or "false")
            value = new(parts[1] == "true" ? 1 : 0);
        else
        {
            if (!Values.Number(parts[1], out var x))
                return null;
            value = new(x);
            if (!single && kind is TrackKind.Pos or TrackKind.Shift or TrackKind.Size or TrackKind.Scale)
            {
                if (parts.Length > 2 && Values.Number(parts[2], out var y))
                {
                    value.Y = y;
                    used = 3;
                }
                else if (kind != TrackKind.Scale)
                    return null;
            }
        }
        if (parts.Length > used + 1)
            return null;
        var curve =
            parts.Length == used
                ? kind == TrackKind.Shown
                    ? Curve.Step
                    : Curve.Linear
                : Curve.Parse(parts[used]);
        return curve == null ? null : new(time, value, curve);
    }

    float Number(Markup element, string name)
    {
        if (Values.Number(element[name], out var number) && number >= 0)
            return number;
        report(element.PlaceOf(name), $"{name} cannot be \"{element[name]}\"");
        return 0;
    }

    void Known(Markup element, params ReadOnlySpan<string> names)
    {
        foreach (var entry in element.Entries)
            if (!names.Contains(entry.Name))
                report(entry.Place, $"<{element.Name}> has no attribute \"{entry.Name}\"");
    }
}
