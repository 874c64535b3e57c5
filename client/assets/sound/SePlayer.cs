namespace KITRA.Util.Sound;

using Manager = global::Sound.Manager;

/// <summary>Plays sound effects by what they are for.</summary>
public static class SePlayer
{
    /// <summary>The interface's own sounds come with the program as common001 to common017.</summary>
    const SeId LastBuiltIn = SeId.AdvMessage;

    /// <summary>The clips in the order of <see cref="SeId"/>.</summary>
    static readonly string[] clips =
    [
        .. Numbered("common", 1, 17),
        .. Numbered("battle", 1, 9),
        .. Enumerable.Range(1, 6).Select(chain => $"battle010_{chain:00}"),
        .. Numbered("battle", 11, 53),
        .. Numbered("meeting", 1, 17),
        .. Numbered("menu", 1, 78),
        .. Numbered("weekly_quest", 1, 11),
    ];

    static IEnumerable<string> Numbered(string kind, int first, int last) =>
        Enumerable.Range(first, last - first + 1).Select(number => $"{kind}{number:000}");

    public static string? SoundId(SeId id) => clips.ElementAtOrDefault((int)id);

    public static void PlaySE(SeId id, bool bLoop)
    {
        if (SoundId(id) is not { } sound)
            return;
        if (id <= LastBuiltIn && Assets.Has($"Se/{sound}", AssetKind.Sound))
            Manager.PlaySE(sound, AudioClip.Find($"Se/{sound}"), bLoop);
        else
            Manager.PlaySE(sound, bLoop);
    }

    public static void StopSE(SeId id)
    {
        if (SoundId(id) is { } sound)
            Manager.StopSE(sound);
    }

    public static void FadeSE(SeId id, float duration, float volume)
    {
        if (SoundId(id) is { } sound)
            Manager.FadeSE(sound, duration, volume);
    }

    public static bool IsPlaying(SeId id) => SoundId(id) is { } sound && Manager.IsPlaySe(sound);
}
