namespace KITRA.SceneQuest.UI;

using AssetBundles;
using KITRA.Common;
using AnimationRow = KITRA.Network.Response.MasterQuest.List.Chapter.AnimationList;

/// <summary>The scenery behind the lanterns: the chapter's pictures, with clouds that drift and stars that turn between them.</summary>
public sealed class QuestMapControlUI : UIBase
{
    public const float HazeSeconds = .2f;
    const string BundleTag = "questmap";

    /// <summary>Holds the pictures, each named after its asset, and the layers "cloudNN" and "starNN".</summary>
    public required Node mapAllObj;

    /// <summary>The blurred scenery, which lies over the lanterns while a large dialog is open.</summary>
    public required RawPicture haze;

    /// <summary>All that the haze hides.</summary>
    public required Group sharp;

    // The places at which each star layer can stand.
    public List<Node> posStar1 = [];
    public List<Node> posStar2 = [];
    public List<Node> posStar3 = [];
    public List<Node> posStar4 = [];

    List<RawPicture> mapObjs = [];
    List<ClipPlayer> cloudAnimations = [];
    List<ClipPlayer> starAnimations = [];
    MapId current;

    public void Initialize()
    {
        mapObjs = mapAllObj.GetAll<RawPicture>();
        if (haze.Exists())
            mapObjs.Add(haze);
        var players = mapAllObj.GetAll<ClipPlayer>();
        cloudAnimations = players.FindAll(player => player.Node.Name.Contains("cloud"));
        starAnimations = players.FindAll(player => player.Node.Name.Contains("star"));
    }

    public IEnumerator LoadQuestMapObjTexture(MapId map)
    {
        current = map;
        Manager.UnloadAssetByTag(BundleTag);
        var name = AssetBundle.Utility.GetQuestMapAssetBundleName(map.AssetName);
        var request = PictureRequest.BeginInPlace(haze);
        var scenery = Manager.LoadAsset(name, "", null, BundleTag);
        yield return scenery;
        if (!request.IsCurrent)
            yield break;
        if (scenery.Error == AssetBundleError.DownloadFailed)
            MissedPictures.Add(request, () => StartRoutine(LoadQuestMapObjTexture(map)));
        var bundle = Manager.GetLoadedAssetbundle(name);
        // Decoded side by side on workers.
        var loads = mapObjs.ConvertAll(picture => bundle?.LoadAssetAsync(picture.Node.Name, typeof(Texture)));
        yield return Wait.Until(() => loads.TrueForAll(load => load is null or { IsFinished: true }));
        foreach (var (picture, load) in mapObjs.Zip(loads))
        {
            picture.Texture = load?.Result as Texture;
            picture.Node.Active = picture.Texture != null;
        }
        ResetCloudAndStarAnimations();
    }

    public void ResetCloudAndStarAnimations() => SetCloudAndStarAnimations(current);

    void SetCloudAndStarAnimations(MapId map)
    {
        foreach (var layer in cloudAnimations.Concat(starAnimations))
            layer.Node.Active = false;
        foreach (var row in map.MasterChapter?.animation_list ?? [])
        {
            var speed = Math.Max(1, row.speed_type);
            if (row.layer_type == (int)QuestAnimationLayerType.Cloud)
                PlayAnim(Layer(cloudAnimations, row.layer_no), $"Clound_Loop_Horizontal_Speed_{speed}", row);
            else
                PlayAnim(Layer(starAnimations, row.layer_no), $"Star_Loop_Speed_{speed}", row);
            SetStarPos(row.layer_no - 1, row.position_type);
        }
    }

    static ClipPlayer? Layer(List<ClipPlayer> layers, int number) =>
        layers.Find(layer => layer.Node.Name.EndsWith($"{number:D2}"));

    static void PlayAnim(ClipPlayer? animation, string clip, AnimationRow row)
    {
        if (animation?[clip] is not { } state)
            return;
        var reverse = row.direction_type == (int)QuestAnimationDirectionType.Left;
        animation.Node.Active = true;
        state.Speed = reverse ? -1 : 1;
        state.Time = reverse ? state.Length : 0;
        animation.Play(clip);
    }

    void SetStarPos(int index, int position)
    {
        List<Node>[] anchors = [posStar1, posStar2, posStar3, posStar4];
        if (anchors.ElementAtOrDefault(index)?.ElementAtOrDefault(position) is not { } anchor)
            return;
        if (Layer(starAnimations, index + 1) is not { } layer)
            return;
        layer.Node.SetParent(anchor);
        layer.Node.AnchoredPosition = default;
    }

    public void SetHaze(bool shown)
    {
        if (!haze.Exists() || !sharp.Exists())
            return;
        sharp.Alpha = 1;
        haze.TakesTouches = shown;
        var fade = Tween.Fade(haze.Node, shown ? 1 : 0, HazeSeconds);
        fade.ClearFinished();
        // What lies under the finished haze need not be drawn.
        if (shown && haze.Texture != null)
            fade.OnFinished(() => sharp.Alpha = 0);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (current != default)
            Manager.UnloadAssetByTag(BundleTag);
    }
}
