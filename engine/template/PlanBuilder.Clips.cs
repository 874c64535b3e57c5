/*
 * Gathers the clips of an element into one ClipSet and stores it as a constant for the field.
 * Shared files are read in the order they are written, then the clip children, all through the
 * same Add.
 */
namespace Engine;

using System.Reflection;

sealed partial class PlanBuilder
{
    /// <summary>The shared file's clips, then its own; an own one takes the place of a shared one of its name.</summary>
    void FillClips(FieldInfo field, Dictionary<FieldInfo, Source> into, Markup element)
    {
        var all = new List<Clip>();
        var reader = new ClipReader(Report);
        foreach (var path in Values.Split(element["clips"] ?? ""))
        {
            if (index.Get("clips", path) is not { } file)
            {
                Report(element.PlaceOf("clips"), $"there are no clips \"{path}\"");
                continue;
            }
            foreach (var clip in expansion.Read(file)?.Children ?? [])
                Add(reader.Read(clip));
        }
        foreach (var child in element.Children)
            if (child.Name == "clip")
                Add(reader.Read(child));
        into[field] = new Constant(new ClipSet(all));

        void Add(Clip clip)
        {
            var known = all.FindIndex(c => c.Name == clip.Name);
            if (known < 0)
            {
                all.Add(clip);
                return;
            }
            // Reported only within one file, since replacing a clip from another file is allowed.
            // Either way the later clip takes the earlier one's position in the list.
            if (all[known].Place.File == clip.Place.File)
                Report(clip.Place, $"there are two clips \"{clip.Name}\"");
            all[known] = clip;
        }
    }
}
