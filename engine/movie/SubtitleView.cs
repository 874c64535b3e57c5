namespace Engine;

/// <summary>Writes a media player's subtitles into the text on its own node.</summary>
public sealed class SubtitleView : Component
{
    [Field]
    internal MediaPlayer? player;

    public MediaPlayer? Player
    {
        get => player;
        set => player = value;
    }

    protected internal override void OnFrame()
    {
        var line = player?.Subtitle ?? "";
        if (Get<Text>() is { } text && text.Value != line)
            text.Value = line;
    }
}
