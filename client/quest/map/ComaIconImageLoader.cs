namespace KITRA.SceneQuest.Coma;

using KITRA.Common;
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
        if (FolderOf(map) is not { } folder || map.MasterChapter is not { } chapter)
            yield break;
        var requested = 0;
        foreach (var kind in texPathNames.Keys)
        foreach (var number in chapter.GetComaImagesNos((int)kind))
        {
            requested++;
            Load(PathOf(kind, folder, number), texture => textures[(kind, number)] = texture);
        }
        yield return Wait.Until(() => textures.Count == requested);
    }

    /// <summary>A picture that could not be had hangs in its lantern once the server is back.</summary>
    public void AwaitMissed(PartType kind, int number, MapId map, RawPicture? lantern)
    {
        if (!textures.TryGetValue((kind, number), out var texture) || texture != null)
            return;
        var path = PathOf(kind, FolderOf(map), number);
        if (GeneralImageManager.IsListed(path))
            AskAgain(path, lantern);
    }

    static void AskAgain(string path, RawPicture? lantern) =>
        MissedPictures.Add(PictureRequest.BeginInPlace(lantern), () => Load(path, texture =>
            {
                if (texture == null)
                    AskAgain(path, lantern);
                else if (lantern.Exists())
                    lantern.Texture = texture;
            }));

    static string? FolderOf(MapId map) =>
        map.IsMain ? map.QuestCode : EventDataManager.GetByQuestCode(map.QuestCode)?.MasterData?.code;

    static string PathOf(PartType kind, string? folder, int number) =>
        $"PartIcon/{folder}/{folder}{texPathNames[kind]}{(number == 0 ? "" : $"_{number}")}";

    static void Load(string path, Action<Texture?> onFinish) =>
        GeneralImageManager.Load(path, onFinish, GeneralImageManager.LoadType.LoadOrDownload, "", true, null);
}
