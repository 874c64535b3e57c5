/*
 * Fills a stack of named picture layers from one asset bundle and starts the clips that a row of
 * master data asks for. Initialize must run first: it gathers the layers and sorts the clip
 * players into clouds and stars by node name, and with empty lists nothing would be shown or
 * moved. LoadQuestBgObjTexture then loads the pictures and ends by playing the clips. The row
 * stays in currentData, so that OnEnable can start the clips again.
 */
namespace KITRA.SceneZevevida.UI.BG;

using System.Numerics;
using AssetBundles;
using KITRA.Network.Response;

/// <summary>A sky of several pictures, with drifting clouds and twinkling stars. A layer shows the picture that its name contains.</summary>
public sealed class MultilayerBg : UIBase
{
    /// <summary>Where the first and the second star layer can stand.</summary>
    public List<Node> posStar1 = [],
        posStar2 = [];
    public required RawPicture bgBase;

    List<RawPicture> bgObjs = [];
    List<ClipPlayer> cloudAnimations = [],
        starAnimations = [];
    MasterHomeImage.List? currentData;

    public RawPicture? IconBase => bgBase;

    protected override void OnEnable() => ResetCloudAndStarAnimations();

    public void Initialize()
    {
        bgObjs = Node.GetAll<RawPicture>();
        var players = Node.GetAll<ClipPlayer>();
        cloudAnimations = players.FindAll(player => player.Node.Name.Contains("cloud"));
        // A node whose name has both words counts as a cloud, so no player is driven from both
        // lists.
        starAnimations = players.FindAll(player => player.Node.Name.Contains("star") && !cloudAnimations.Contains(player));
    }

    public IEnumerator LoadQuestBgObjTexture(MasterHomeImage.List? row, string collection_code)
    {
        currentData = row;
        bgObjs.ForEach(layer => SetActive(layer, false));
        var name = KITRA.AssetBundle.Utility.GetCollectionBgAssetBundleName(collection_code);
        var load = AssetBundles.Manager.LoadAsset(name, "", null, "");
        yield return load;
        // After a failed load the layers stay hidden, as they were switched off above, and no clip
        // starts.
        if (load.Error != AssetBundleError.None || AssetBundles.Manager.GetLoadedAssetbundle(name) is not { } bundle)
            yield break;
        foreach (
            var asset in bundle.Contents.Where(entry => entry.Kind == AssetKind.Texture).Select(entry => entry.Name).ToArray()
        )
        {
            var picture = bundle.LoadAssetAsync(asset, typeof(Texture));
            yield return picture;
            // One picture can fill several layers; a layer whose name matches no picture stays
            // hidden.
            foreach (var layer in bgObjs.Where(layer => layer.Node.Name.Contains(asset)))
            {
                SetTexture(layer, picture.Result as Texture);
                SetActive(layer, picture.Result != null);
            }
        }
        SetCloudAndStarAnimations(row);
    }

    public void ResetCloudAndStarAnimations() => SetCloudAndStarAnimations(currentData);

    public void SetCloudAndStarAnimations(MasterHomeImage.List? row)
    {
        foreach (var entry in row?.animation_list ?? [])
        {
            // Layer 3 is the player whose node name ends in 03; without one, PlayAnim gets null
            // and does nothing.
            ClipPlayer? Find(List<ClipPlayer> players) =>
                players.Find(player => player.Node.Name.EndsWith($"{entry.layer_no:D2}"));

            // Direction 6 at speed 2 plays Clound_Loop_Diagonal_L_Speed_2 backwards, since 6 is
            // direction 2 reversed.
            if (entry.layer_type == (int)QuestAnimationLayerType.Cloud)
                PlayAnim(
                    Find(cloudAnimations),
                    $"Clound_Loop_{TextureScroll.NameOf(entry.direction_type)}_Speed_{entry.speed_type}",
                    TextureScroll.IsReversed(entry.direction_type)
                );
            else
                PlayAnim(
                    Find(starAnimations),
                    $"Star_Loop_Speed_{Math.Max(1, entry.speed_type)}",
                    entry.direction_type == (int)QuestAnimationDirectionType.Left
                );
            SetStarPos(entry.layer_no - 1, entry.position_type);
        }
    }

    public static void PlayAnim(ClipPlayer? animation, string animName, bool isReversePlayback) =>
        TextureScroll.Play(animation, animName, isReversePlayback);

    /// <summary>
    /// Index 0 picks posStar1 and the players with 01 in their name, index 1 posStar2 and 02.
    /// Another index, or a position outside the list, leaves the stars where they are.
    /// </summary>
    public void SetStarPos(int index, int pos)
    {
        if (index is not (0 or 1) || (index == 0 ? posStar1 : posStar2).ElementAtOrDefault(pos) is not { } anchor)
            return;
        foreach (var stars in starAnimations.Where(player => player.Node.Name.Contains($"{index + 1:D2}")))
        {
            stars.Node.SetParent(anchor);
            stars.Node.AnchoredPosition = Vector2.Zero;
        }
    }
}
