namespace KITRA.CardCutin.Loader;

using KITRA.Common.Card;

/// <summary>The art and the marks of the cut-in.</summary>
public sealed class CardCutinLoader : BehaviourSingleton<CardCutinLoader>
{
    public const int URPlus = 6;

    static readonly string[] rarityNames = ["N", "R", "SR", "SSR", "UR", "UR+"];

    readonly Dictionary<string, Texture> art = [];

    public static Sprite? GetAttributeSprite(int sin) =>
        sin < 1 ? null : Assets.Sprite($"Icon/Atlas/attribute_L_Atlas/icon_attribute_L_{sin:D2}");

    public static Sprite? GetRaritySprite(int rarity) =>
        rarity is < 1 or > URPlus
            ? null
            : Assets.Sprite($"Icon/Atlas/attribute_L_rarity/icon_rarity_L_{rarityNames[rarity - 1]}");

    /// <summary>Takes the card's large print: the duel's strips exist for dancers only, and show little of them.</summary>
    public static IEnumerator LoadCutInData(string cardCode, int imageId)
    {
        var art = Instance.art;
        if (cardCode != "" && !art.ContainsKey(cardCode + imageId))
            yield return CardLUI.LoadTextureWithCallback(cardCode, imageId, texture => art[cardCode + imageId] = texture);
    }

    public static Texture? GetCutInCardResource(string cardCode, int imageId) =>
        Instance.art.GetValueOrDefault(cardCode + imageId);

    public static void Cleanup() => Singletons.Find<CardCutinLoader>()?.art.Clear();
}
