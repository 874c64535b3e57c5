namespace Engine;

public sealed partial class MediaPlayer
{
    BackgroundWork<Subtitles>? loading;
    Subtitles? subtitles;
    bool isTrack;

    /// <summary>Subtitles that the movie itself brings, known from <see cref="MovieEvent.MetaDataReady"/> on.</summary>
    public IReadOnlyList<TextTrack> TextTracks => head?.Tracks ?? [];

    /// <summary>What is to be read now, empty if nothing is.</summary>
    public string Subtitle { get; private set; } = "";

    /// <summary>Takes the lines from a .srt file or address, for this movie or the one opened next. A missing one shows nothing.</summary>
    public void LoadSubtitles(string path)
    {
        isTrack = false;
        var source = path.StartsWith("http", StringComparison.OrdinalIgnoreCase) ? new MovieRelay(path, new(headers)) : null;
        loading = Background.Run(() =>
        {
            using (source)
            using (var file = source?.OpenRead() ?? File.OpenRead(path))
            using (var content = new MemoryStream())
            {
                file.CopyTo(content);
                return Subtitles.Parse(content.ToArray());
            }
        });
    }

    /// <summary>Shows a track of the movie, or none with null.</summary>
    public void SelectTrack(TextTrack? track)
    {
        subtitles = null;
        loading = null;
        isTrack = true;
        if (track == null || !Decoder.IsInstalled)
            return;
        var from = relay?.Address ?? input;
        loading = Background.Run(() =>
        {
            using var decoder = Decoder.Start(from, 0, false, "-map", $"0:s:{track.Index}", "-f", "srt");
            decoder.ErrorDataReceived += static (_, _) => { };
            decoder.BeginErrorReadLine();
            using var content = new MemoryStream();
            decoder.StandardOutput.BaseStream.CopyTo(content);
            return Subtitles.Parse(content.ToArray());
        });
    }

    void ShowSubtitle()
    {
        if (loading is { IsFinished: true })
        {
            if (loading.Error != null)
                Log.Once($"no subtitles: {loading.Error.Message}");
            subtitles = loading.Result;
            loading = null;
        }
        var line = subtitles?.At(Position) ?? "";
        if (line == Subtitle)
            return;
        Subtitle = line;
        Events.Invoke(MovieEvent.SubtitleChange);
    }

    void ForgetTrack()
    {
        if (isTrack)
        {
            subtitles = null;
            loading = null;
        }
        Subtitle = "";
    }
}
