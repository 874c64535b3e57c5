namespace Pack;

using Pack.Tables;

/// <summary>A line of subtitles and the seconds between which it is shown.</summary>
sealed record Subtitle(float From, float To, Words Text)
{
    /// <summary>A .srt file.</summary>
    public static string File(IEnumerable<Subtitle> lines, Language language) =>
        string.Join(
            "\n",
            lines.Select((line, i) => $"{i + 1}\n{Time(line.From)} --> {Time(line.To)}\n{line.Text.In(language)}\n")
        );

    static string Time(float seconds) => TimeSpan.FromSeconds(seconds).ToString(@"hh\:mm\:ss\,fff");
}
