/*
 * Checks the clips of one node against the plan it belongs to and against the code. The public
 * Check goes through the node's clip players and state machines, looks at their starting clips and
 * states, and hands each clip to the private overload. That one follows the clip's events to
 * methods and its tracks to nodes, components and pictures. Faults go to the list passed in, which
 * the caller shares with its other checks.
 */
namespace Check;

using Engine;

/// <summary>Whether clips find their nodes, fields, methods and pictures, and end where somebody waits.</summary>
sealed class ClipCheck(Code code, IEnumerable<string> sharedClips, List<Fault> faults)
{
    /// <summary>
    /// Files that hold clips for several users. The names must have the same form as Place.File, as
    /// Report compares the two.
    /// </summary>
    readonly HashSet<string> shared = [.. sharedClips];

    /// <summary>
    /// The position must hold for Nodes and Elements alike: the two lists run in step, one with the
    /// plan and one with the markup.
    /// </summary>
    public void Check(PlanBuilder builder, int at)
    {
        var node = builder.Nodes[at];
        var element = builder.Elements[at];
        var parts = builder.Components.GetRange(node.FirstComponent, node.ComponentCount);
        // Clips of the player on the same node, or none without a player. States may use these as
        // well as the clips of their own machine.
        var own = parts.Find(static c => c.Type == typeof(ClipPlayer)) is { } player ? ClipsOf(player) : [];
        foreach (var part in parts)
        {
            if (part.Type != typeof(ClipPlayer) && part.Type != typeof(StateMachine))
                continue;
            // Points at the component's own markup if the element has such a child, else at the
            // element itself.
            var place = element.Children.Find(c => c.Name == part.Type.Name)?.Place ?? element.Place;
            var clips = ClipsOf(part);
            foreach (var clip in clips)
                Check(builder, element, parts, clip, place);
            // Unlike a state's clip, the starting clip must be among this component's own clips.
            if (Text(part, "auto") is { Length: > 0 } auto && !Array.Exists(clips, c => c.Name == auto))
                faults.Add(new(place, $"there is no clip \"{auto}\" to begin with"));
            if (part.Type != typeof(StateMachine))
                continue;
            var states = element
                .Children.Where(static c => c.Name == nameof(StateMachine))
                .SelectMany(static c => c.Children)
                .ToList();
            foreach (var state in states)
            {
                if (state["clip"] is { Length: > 0 } wanted && !clips.Concat(own).Any(c => c.Name == wanted))
                    faults.Add(new(state.PlaceOf("clip"), $"there is no clip \"{wanted}\""));
                // A following state is looked for among all state machine children of this
                // element, so the order in which states are written does not matter.
                if (state["next"] is { Length: > 0 } next && !states.Exists(s => s["name"] == next))
                    faults.Add(new(state.PlaceOf("next"), $"there is no state \"{next}\""));
            }
        }
        // Opening and closing wait for the first two.
        if (parts.Exists(static c => c.Type.Name == "AnimationInOut"))
            foreach (var clip in own.Take(2))
                if (clip.Loop)
                    faults.Add(new(clip.Place, $"clip \"{clip.Name}\" loops, but opening or closing waits for its end"));
    }

    void Check(PlanBuilder builder, Markup root, List<ComponentPlan> parts, Clip clip, Place player)
    {
        // Of shared clips it is the user who lacks something.
        void Report(Place place, string text) =>
            faults.Add(shared.Contains(place.File) ? new(player, $"{text}, which {place} moves") : new(place, text));
        // Waiting is looked up by clip name alone, so a looping clip is reported wherever it
        // shares its name with one that code waits for.
        if (clip.Loop && code.Awaited.TryGetValue(clip.Name, out var waiter))
            faults.Add(new(clip.Place, $"clip \"{clip.Name}\" loops, but {waiter} waits for its end"));
        foreach (var one in clip.Events)
        {
            // The first component with such a method decides. If there is none here but the code
            // declares the name somewhere, no fault is raised.
            var method = parts.Select(c => ClipEvents.Find(c.Type, one.Method)).FirstOrDefault(static m => m != null);
            // Templates that use this one may add the component.
            if (method == null && !code.Declares(one.Method))
                faults.Add(new(one.Place, $"no component of {root.NodeName} has a method \"{one.Method}\""));
            // Only a method with exactly one parameter is tried, and only if the event gives a
            // value. A string parameter takes any text; for other types a null from Values.Parse
            // means that the value does not fit.
            if (
                method?.GetParameters() is [var parameter]
                && one.Value != null
                && parameter.ParameterType != typeof(string)
                && Values.Parse(parameter.ParameterType, one.Value) == null
            )
                faults.Add(new(one.Place, $"{one.Method} cannot take \"{one.Value}\""));
        }
        foreach (var track in clip.Tracks)
        {
            // An empty node name means the element that holds the clip; any other is searched for
            // below it. Without a target there is nothing to compare, so the rest of the track is
            // skipped.
            if ((track.Node.Length == 0 ? root : root.FindNode(track.Node)) is not { } target)
            {
                Report(track.Place, $"there is no node \"{track.Node}\" below {root.NodeName}");
                continue;
            }
            // The markup's position in Elements leads to its planned node, and that to the range
            // of its components. The target must be in the list, since an index of -1 would throw.
            var node = builder.Nodes[builder.Elements.IndexOf(target)];
            var there = builder.Components.GetRange(node.FirstComponent, node.ComponentCount);
            // One suitable component is enough. A field needs a number member of that name, a
            // colour any Graphic, a sprite any Picture; other kinds of track fit every node.
            var fits = track.Kind switch
            {
                TrackKind.Field => there.Exists(c => NumberMember.Named(c.Type, track.Field) != null),
                TrackKind.Color => there.Exists(static c => typeof(Graphic).IsAssignableFrom(c.Type)),
                TrackKind.Sprite => there.Exists(static c => typeof(Picture).IsAssignableFrom(c.Type)),
                _ => true,
            };
            if (!fits)
                Report(
                    track.Place,
                    $"{target.NodeName} has no {(track.Kind == TrackKind.Field ? track.Field.TrimStart('.') : "picture or text to change")}"
                );
            // A key with an empty sprite name is accepted; only a name that is given must exist as
            // a picture.
            foreach (var key in track.Keys)
                if (key.Sprite is { Length: > 0 } sprite && !Assets.Has(sprite, AssetKind.Sprite))
                    faults.Add(new(track.Place, $"there is no picture \"{sprite}\""));
        }
    }

    /// <summary>
    /// Finds the clips by the type of the value, not by field name: the first constant that is a
    /// ClipSet counts. Without one the result is empty, so callers need no null check.
    /// </summary>
    static Clip[] ClipsOf(ComponentPlan part) =>
        part.Fields.Values.OfType<Constant>().Select(static c => c.Value).OfType<ClipSet>().FirstOrDefault()?.All ?? [];

    /// <summary>
    /// Null if the type has no such field, the plan does not set it, or its value is not a constant
    /// string. The caller then leaves the starting clip unchecked.
    /// </summary>
    static string? Text(ComponentPlan part, string field) =>
        FieldNames.Find(part.Type, field) is { } known && part.Fields.GetValueOrDefault(known) is Constant { Value: string text }
            ? text
            : null;
}
