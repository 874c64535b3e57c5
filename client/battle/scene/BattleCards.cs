namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;

/// <summary>The cards on stage and the pictures that stand for them and their skills.</summary>
public static class BattleCards
{
    static readonly string[] tempers = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];

    public static TeamDataManager.TeamData? Team(bool isPlayer) => CharacterDataStorage.instance(isPlayer).teamData;

    /// <summary>Null for an empty place.</summary>
    public static CharaCardData? At(bool isPlayer, int slot) => Team(isPlayer)?.sortedChara.ElementAtOrDefault(slot);

    /// <summary>The character whose face and shape the card shows.</summary>
    public static int CharaId(bool isPlayer, CharaCardData card) =>
        card.master_charaCard is { chara_id: not 0 } master && (isPlayer || master.battle_image_no != 0)
            ? master.chara_id
            : CharacterDataStorage.RivalId(card);

    /// <summary>The dancer's name; a rival's troupe goes by that of its card.</summary>
    public static string Name(CharaCardData card) =>
        ResponseCache.GetMasterCharacterFromId(card.master_charaCard?.chara_id ?? 0)?.title
        ?? card.master_charaCard?.card_name
        ?? "";

    public static Sprite? SkillIcon(int category, int number) => Find($"Battle/icon_skill_{category:D2}_{number:D3}");

    public static Sprite? BuffIcon(int category, int number) => Find($"Battle/icon_buff_{category:D2}_{number:D3}");

    /// <summary>The temper's name in content, which is also that of the student with this number.</summary>
    public static string TemperName(int temper) => tempers.ElementAtOrDefault(temper - 1) ?? "";

    public static Sprite? TemperIcon(int temper) => temper is >= 1 and <= 7 ? Find("icons/temper-" + tempers[temper - 1]) : null;

    /// <summary>Stands for a rival's card that has no picture.</summary>
    public static Texture? RivalPicture(int temper, bool isMemory = false)
    {
        var path = $"Battle/02_Enemy_S/Enemy_S_{temper + (isMemory ? 100000 : 0):D6}";
        return Assets.Has(path, AssetKind.Texture) ? Assets.Texture(path) : null;
    }

    static Sprite? Find(string path) => Assets.Has(path, AssetKind.Sprite) ? Assets.Sprite(path) : null;
}
