/*
 * Sorts the attributes of one node element into what belongs to the node and what belongs to the
 * components that come with the element. The constructor reads the rectangle first, then goes
 * through the entries once; names that are not the node's are offered to the components through
 * Put. Alpha on a graphic is worked into its colour last, by Fade. Faults go to the builder's
 * Report and the reading goes on.
 */
namespace Engine;

using System.Numerics;
using System.Reflection;

sealed partial class PlanBuilder
{
    /// <summary>What a node element's attributes say: its rectangle, its flags and its components' fields.</summary>
    internal sealed class Look
    {
        public readonly Frame Frame;
        public readonly bool Hidden;
        public readonly string Tag = "";
        public readonly float Turn;
        public readonly Vector2 Scale = Vector2.One;

        /// <summary>For each component of the element itself.</summary>
        public readonly Dictionary<FieldInfo, Source>[] Fields;

        public Look(PlanBuilder builder, List<Entry> entries, int place)
        {
            // The element's own components stand first in the node's run and have no markup of
            // their own in written. Counting stops at the first that has, so Fields[i] belongs to
            // component FirstComponent + i.
            var node = builder.nodes[place];
            var own = 0;
            while (own < node.ComponentCount && builder.written[node.FirstComponent + own] == null)
                own++;
            Fields = new Dictionary<FieldInfo, Source>[own];
            for (var i = 0; i < own; i++)
                Fields[i] = [];
            Frame = Frame.Read(entries, builder.Report);
            foreach (var entry in entries)
            {
                var ok = true;
                switch (entry.Name)
                {
                    case "hidden":
                        // A failed parse leaves false, so the node stays visible.
                        ok = bool.TryParse(entry.Value, out Hidden);
                        break;
                    case "tag":
                        Tag = entry.Value;
                        break;
                    case "turn":
                        ok = Values.Number(entry.Value, out Turn);
                        break;
                    case "scale":
                        ok = Values.Pair(entry.Value, out Scale);
                        break;
                    case "slot":
                        // Only checked here, not kept.
                        ok = entry.Value is "true" or "false";
                        break;
                    default:
                        if (!Engine.Elements.IsOfNode(entry.Name) && !Put(builder, node, entry, place))
                            builder.Report(entry.Place, $"<{builder.elements[place].Name}> has no attribute \"{entry.Name}\"");
                        break;
                }
                if (!ok)
                    builder.Report(entry.Place, $"{entry.Name} cannot be \"{entry.Value}\"");
            }
            // Waits until all entries are read, so that alpha works the same before and after
            // color in the element.
            if (entries.Find(static e => e.Name == "alpha") is { Name: not null } alpha)
                Fade(builder, alpha, node);
        }

        /// <summary>The element's last component is what it is named after: its fields come first.</summary>
        bool Put(PlanBuilder builder, NodePlan node, Entry entry, int place)
        {
            for (var i = Fields.Length - 1; i >= 0; i--)
            {
                var type = builder.components[node.FirstComponent + i].Type;
                if (FieldNames.Find(type, entry.Name) is not { } field)
                    continue;
                // The builder reports a value that does not fit. The name was known all the same,
                // so the answer is true and no second report follows.
                builder.Put(type, Fields[i], field, entry, place);
                return true;
            }
            // Lets alpha pass as known on a graphic; Fade does the work.
            return entry.Name == "alpha" && IsGraphic(builder, node);
        }

        /// <summary>Graphics have no alpha of their own: it belongs to their colour.</summary>
        void Fade(PlanBuilder builder, Entry entry, NodePlan node)
        {
            if (!Values.Number(entry.Value, out var alpha))
            {
                // On other components Put has already dealt with the value.
                if (IsGraphic(builder, node))
                    builder.Report(entry.Place, $"alpha cannot be \"{entry.Value}\"");
                return;
            }
            for (var i = 0; i < Fields.Length; i++)
            {
                var type = builder.components[node.FirstComponent + i].Type;
                if (!typeof(Graphic).IsAssignableFrom(type))
                    continue;
                var field = FieldNames.Find(type, "color")!;
                // Keeps a constant colour and replaces its alpha: red with alpha .5 becomes half
                // transparent red. Without one, white is taken.
                var color = Fields[i].GetValueOrDefault(field) is Constant { Value: Color given } ? given : Color.White;
                Fields[i][field] = new Constant(color.WithAlpha(alpha));
            }
        }

        /// <summary>
        /// Looks at the element's own components only; a graphic written inside as an element does
        /// not count.
        /// </summary>
        bool IsGraphic(PlanBuilder builder, NodePlan node) =>
            builder
                .components.GetRange(node.FirstComponent, Fields.Length)
                .Exists(static c => typeof(Graphic).IsAssignableFrom(c.Type));
    }
}
