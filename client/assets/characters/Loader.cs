namespace KITRA.Emote;

using KITRA.Common;
using VemraUtil.Emote;
using Bundles = AssetBundles.Manager;
using Names = KITRA.AssetBundle.Utility;

/// <summary>Brings a character in one of its costumes onto a player.</summary>
public partial class Loader : EmotePlayerBase
{
    static string BundleName(int charaId) => Names.GetEmoteAssetBundleName($"chara{charaId:000}");

    /// <summary>Starts the default timelines even after a failed load, so that a character loaded later stands as it should.</summary>
    public static IEnumerator LoadCharacter(
        LayeredCharacter? player,
        int charaId,
        int bodyType,
        bool setDefaultWaitAction,
        bool setDefaultArmMotion,
        string tag
    )
    {
        if (!player.Exists())
            yield break;
        yield return LoadFromAssetbundle(player, charaId, bodyType, tag);
        if (setDefaultWaitAction)
            PlayTimeLineByOrderType(player, TimelineType.WAIT, DefaultWaitMotion);
        if (setDefaultArmMotion)
            PlayTimeLineByOrderType(player, TimelineType.CHANGED_ARM, DefaultChangeArmMotion);
    }

    /// <summary>Its outcome is true once the person is there. Without a tag it belongs to the home screen, if that is open.</summary>
    public static IEnumerator LoadFromAssetbundle(LayeredCharacter? player, int charaId, int bodyType, string tag)
    {
        var name = BundleName(charaId);
        var load = Bundles.LoadAsset(name, "", null, tag != "" ? tag : LoadTagGenerator.GenerateTagByHome());
        yield return load;
        if (load.Error != AssetBundles.AssetBundleError.None || Bundles.GetLoadedAssetbundle(name) is not { } bundle)
            yield break;
        var person = LoadAsyncEmoteCharacterData(player, $"ch{charaId:000}{bodyType:0000}", bundle);
        yield return person;
        if (person.Result<bool>())
            yield return Outcome.True;
    }

    /// <summary>Opens a cached bundle and decodes the costume, so that a later load finds both ready.</summary>
    public static IEnumerator Preload(int charaId, int bodyType, string tag)
    {
        var name = BundleName(charaId);
        if (Bundles.IsNeedDownload(name))
            yield break;
        yield return Bundles.LoadAsset(name, "", null, tag);
        if (Bundles.GetLoadedAssetbundle(name) is { } bundle)
            yield return CharacterData.LoadInBackground($"ch{charaId:000}{bodyType:0000}", bundle);
    }

    /// <summary>The same from what came with the program.</summary>
    public static IEnumerator LoadFromResources(LayeredCharacter? player, int charaId, int bodyType)
    {
        var person = LoadAsyncEmoteCharacterData(
            player,
            $"Bundle/emote/chara{charaId:000}/{bodyType:0000}/ch{charaId:000}{bodyType:0000}",
            null
        );
        yield return person;
        if (person.Result<bool>())
            yield return Outcome.True;
    }

    /// <summary>People on screen stay.</summary>
    public static void UnloadCharacter(int charaId) => Bundles.UnloadAsset(BundleName(charaId), false);
}
