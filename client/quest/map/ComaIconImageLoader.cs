namespace KITRA.SceneQuest.Coma;

using VemraUtil;
using PartType = KITRA.Network.Response.MasterQuest.PartType;

/// <summary>Fetches the lantern pictures of a chapter, each once, and holds them while its maps are shown.</summary>
public sealed class ComaIconImageLoader
{
    static readonly Dictionary<PartType, string> texPathNames = new()
    {
        [PartType.BATTLE_NORMAL] = "_Battle",
        [PartType.BATTLE_BOSS] = "_Boss",
        [PartType.SCENARIO] = "_Scenario",
    };

    readonly Dictionary<(PartType Kind, int Number), Texture?> textures = [];

    /// <summary>Null for a picture that could not be loaded.</summary>
    public Texture? Get(PartType kind, int number) => textures.GetValueOrDefault((kind, number));

    public IEnumerator LoadPartTexture(MapId map)
    {
        textures.Clear();
        var folder = map.IsMain ? map.QuestCode : EventDataManager.GetByQuestCode(map.QuestCode)?.MasterData?.code;
        if (folder == null || map.MasterChapter is not { } chapter)
            yield break;
        var requested = 0;
        foreach (var kind in texPathNames.Keys)
        foreach (var number in chapter.GetComaImagesNos((int)kind))
        {
            requested++;
            LoadTexture(texture => textures[(kind, number)] = texture, kind, folder, number);
        }
        yield return Wait.Until(() => textures.Count == requested);
    }

    static void LoadTexture(Action<Texture?> onFinish, PartType kind, string folder, int number)
    {
        var path = $"PartIcon/{folder}/{folder}{texPathNames[kind]}{(number == 0 ? "" : $"_{number}")}";
        GeneralImageManager.Load(path, onFinish, GeneralImageManager.LoadType.LoadOrDownload, "", true, null);
    }
}
