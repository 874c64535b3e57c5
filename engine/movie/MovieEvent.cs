namespace Engine;

/// <summary>What a media player reports.</summary>
public enum MovieEvent
{
    /// <summary>Length, size and text tracks are known.</summary>
    MetaDataReady,

    /// <summary>The first picture is there: playing starts without delay.</summary>
    ReadyToPlay,
    Started,
    FirstFrameReady,
    FinishedPlaying,
    Closing,

    /// <summary>See <see cref="MediaPlayer.Error"/>; nothing follows until the next opening.</summary>
    Error,
    SubtitleChange,
    Stalled,
    Unstalled,
    StartedSeeking,
    FinishedSeeking,
}

/// <summary>Subtitles inside a movie. The language is a code such as "en" or "jpn".</summary>
public sealed record TextTrack(string Language, int Index);

/// <summary>Part of a movie, in seconds.</summary>
public readonly record struct TimeRange(double Start, double End)
{
    public double Duration => End - Start;
}
