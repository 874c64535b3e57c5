namespace KITRA.Option.Modal;

/// <summary>The characters whose icons are listed. <see cref="All"/> is a marker that also lists characters 8 to 12.</summary>
[Flags]
public enum IconFilterType : ushort
{
    All = 255,
    Chara1 = 1,
    Chara2 = 2,
    Chara3 = 4,
    Chara4 = 8,
    Chara5 = 16,
    Chara6 = 32,
    Chara7 = 64,
    Other = 128,
    Chara8 = 256,
    Chara9 = 512,
    Chara10 = 1024,
    Chara11 = 2048,
    Chara12 = 4096,
}

/// <summary>Which icons a filter lets through.</summary>
public static class IconFilter
{
    const int Students = 7,
        LastCharacter = 12;

    /// <param name="characterId">Null for an icon without a master row.</param>
    public static bool Lists(this IconFilterType filter, int? characterId) =>
        filter == IconFilterType.All || (characterId is { } id && (filter & FlagOf(id)) != 0);

    static IconFilterType FlagOf(int characterId) =>
        characterId switch
        {
            >= 1 and <= Students => (IconFilterType)(1 << (characterId - 1)),
            _ when CharacterManager.GetById(characterId) == null => IconFilterType.Other,
            <= LastCharacter => (IconFilterType)(1 << characterId),
            _ => 0,
        };
}
