namespace Check;

using Engine;
using KITRA.Util.Sound;

/// <summary>Whether every effect that code can play has its file: one without is silent, and nobody is told.</summary>
static class SoundCheck
{
    public static void Run(string root, List<Fault> faults)
    {
        const string names = "client/assets/sound/SeId.cs";
        var lines = File.ReadAllLines(Path.Combine(root, names));
        foreach (var name in Enum.GetNames<SeId>().Where(name => name != nameof(SeId.Invalid)))
        {
            var file = $"content/sound/se/{SePlayer.SoundId(Enum.Parse<SeId>(name))}.ogg";
            if (!File.Exists(Path.Combine(root, file)))
                faults.Add(
                    new(
                        new(names, Array.FindIndex(lines, line => line.Trim().TrimEnd(',').Split(' ')[0] == name) + 1, 1),
                        $"{name} has no sound: there is no file {file}"
                    )
                );
        }
    }
}
