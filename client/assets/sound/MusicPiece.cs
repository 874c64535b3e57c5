namespace Sound;

/// <summary>A piece of music. Screens ask for the same one by several ids; `content/music/ids.tsv` lists them.</summary>
/// <param name="EffectTuning">Half-tones by which short effects are raised to be in tune with it.</param>
public sealed record MusicPiece(string Name, int EffectTuning)
{
    public static MusicPiece Of(string id)
    {
        foreach (var line in (Engine.Assets.Text("music/ids") ?? "").Split('\n').Skip(1))
            if (line.TrimEnd('\r').Split('\t') is [var name, var tuning, var ids] && (name == id || ids.Split(' ').Contains(id)))
                return new(name, int.Parse(tuning));
        return new(id, 0);
    }
}
