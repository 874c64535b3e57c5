namespace KITRA.Emote;

public partial class Loader
{
    /// <summary>The costume's code tells both character and costume.</summary>
    public static IEnumerator LoadCharacterByCollectionData(LayeredCharacter? player, int charaId, string costumeCode, string tag)
    {
        DressupSetManager.GetCostumePathByCostumeCode(costumeCode, out var number, out var costume);
        return LoadCharacter(player, number, costume, true, true, tag);
    }

    /// <summary>In the costume that the player has chosen for it; nothing while none is known.</summary>
    public static IEnumerator LoadCharacterByCollectionData(LayeredCharacter? player, int charaId)
    {
        if (DressupSetManager.GetData(charaId) is { } set)
            yield return LoadCharacterByCollectionData(player, charaId, set.CostumeCode, "");
    }
}
