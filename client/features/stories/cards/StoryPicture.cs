namespace KITRA.SceneCardStory.Data;

using KITRA.Common;
using KITRA.Common.Card;

static class StoryPicture
{
    /// <summary>Loads the card's story picture, unless the view has asked for another by then.</summary>
    public static IEnumerator SetTexture(this CardData shown, RawPicture? image, Node? defaultIcon)
    {
        var request = PictureRequest.Begin(image, defaultIcon);
        if (shown.MasterStory(0)?.need_card is not [var need, ..] || CardFace.Find(need.id) is not { IsKnown: true } card)
            yield break;
        var name = "CardStory_" + card.Code;
        var load = AssetBundles.Manager.LoadAsset(AssetBundle.Utility.GetCardStoryAssetBundleName(name), name, null, "");
        yield return load;
        if (load.Error == AssetBundles.AssetBundleError.None)
            request.FadeIn(load.GetAsset<Texture>());
    }
}
