/*
 * Turns a sin number into a localized name or one of three sprites, whose paths share one list of
 * endings.
 */
namespace KITRA.SceneQuest.UI;

/// <summary>Names and plates of the seven tempers, by sin number.</summary>
static class Tempers
{
    static readonly string[] names = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    public static string Name(int sin) => LocalizeManager.Get($"CONTACTS_PARAM{sin}");

    public static Sprite? Pill(int sin) => SpriteOf("quest/pill-", sin);

    public static Sprite? NamePlate(int sin) => SpriteOf("parts/name-plate-", sin);

    public static Sprite? Emblem(int sin) => SpriteOf("icons/temper-", sin);

    /// <summary>
    /// Sin 1 maps to names[0], so Pill(1) loads quest/pill-pride; 0 or 8 gives null instead of an
    /// index error.
    /// </summary>
    static Sprite? SpriteOf(string prefix, int sin) =>
        sin >= 1 && sin <= names.Length ? Assets.Sprite(prefix + names[sin - 1]) : null;
}
