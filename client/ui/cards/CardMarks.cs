namespace KITRA.Common.Card;

using static KITRA.Data.CardDataManager;

/// <summary>The built-in pictures that mark a card's temper, rarity and skills.</summary>
public static class CardMarks
{
    static readonly string[] rarities = ["", "N", "R", "SR", "SSR", "UR"];
    static readonly string[] rarePath = [.. rarities.Select(name => "Contacts/icon_rarity/icon_rarity_s_" + name)];

    static readonly Color[] sinColors =
    [
        .. new uint[] { 0xFFFFFF, 0xE8B23A, 0x3FA66B, 0x2FA6B5, 0xD8473F, 0xD64B91, 0xEE7F2D, 0x7C86E0 }.Select(rgb => new Color(
            (rgb >> 16) / 255f,
            (rgb >> 8 & 255) / 255f,
            (rgb & 255) / 255f
        )),
    ];

    /// <summary>Category and number of the icon of a card's first or second skill; the rules of the duel know them.</summary>
    public static Func<CardFace, bool, (int Category, int Number)> IconOfSkill { private get; set; } = static (_, _) => default;

    public static Sprite? Sin(int sin) => sin < 1 ? null : Assets.Sprite($"Contacts/icon_attribute/icon_attribute_s_{sin:D2}");

    public static Color SinColor(int sin) => sinColors[sin < sinColors.Length ? Math.Max(sin, 0) : 0];

    public static Sprite? Rarity(int rarity, bool isURPlus = false) =>
        !IsRarity(rarity) ? null : Assets.Sprite(isURPlus ? "Contacts/icon_rarity/icon_rarity_s_UR+" : rarePath[rarity]);

    /// <summary>Shows the rarity mark as high as its view is and as wide as it needs, or hides the view.</summary>
    public static void ShowRarity(Picture? view, int rarity, bool isURPlus = false)
    {
        if (Show(view, Rarity(rarity, isURPlus)) is { } mark)
            view!.Node.Size = view.Node.Size with { X = view.Node.Size.Y * mark.Size.Width / mark.Size.Height };
    }

    /// <summary>The rim of a rarity among the pictures whose paths begin alike.</summary>
    public static Sprite? Frame(string pathStart, int rarity) =>
        IsRarity(rarity) ? Assets.Sprite(pathStart + rarities[rarity].ToLowerInvariant()) : null;

    public static Sprite? Skill(int categoryNo, int skillNo)
    {
        var path = $"Battle/icon_skill_{categoryNo:D2}_{skillNo:D3}";
        return Assets.Has(path, AssetKind.Sprite) ? Assets.Sprite(path) : null;
    }

    /// <summary>A character card's active skill, or a memory card's only one.</summary>
    public static Sprite? FirstSkill(CardFace face) => face.Data == null ? null : SkillOf(face, isSecond: false);

    /// <summary>A character card's passive skill, if it has one.</summary>
    public static Sprite? SecondSkill(CardFace face) =>
        face.Data is CharaCardData { passive.passiveSkill: not null } ? SkillOf(face, isSecond: true) : null;

    /// <summary>Shows a mark, or hides its view if there is none.</summary>
    public static Sprite? Show(Picture? view, Sprite? mark)
    {
        UIBase.SetSprite(view, mark);
        BehaviourBase.SetActive(view, mark != null);
        return view.Exists() ? mark : null;
    }

    static bool IsRarity(int rarity) => rarity >= 1 && rarity < rarities.Length;

    static Sprite? SkillOf(CardFace face, bool isSecond)
    {
        var (category, number) = IconOfSkill(face, isSecond);
        return Skill(category, number);
    }
}
