namespace KITRA.SceneZevevida.UI.DressupMenu.MenuIcon;

using AssetBundles;
using KITRA.Common;
using KITRA.Network.Response;
using VemraUtil.Scene;
using CharacterView = KITRA.SceneZevevida.Character.Character;
using Names = KITRA.AssetBundle.Utility;

/// <summary>A costume on its hanger.</summary>
public sealed class DressupMenuIcon : BaseMenuIcon
{
    public required RawPicture iconCostume;
    public required Node iconDefault;
    public required ClipPlayer hanger;

    protected override int Owner => ZevevidaSystem.CharacterType;

    protected override void Show(MasterCollection.List collection)
    {
        base.Show(collection);
        ShowTitleWhileHeld(collection.title);
        var request = PictureRequest.Begin(iconCostume, iconDefault);
        CostumeIconLoader.Load(collection, Owner, picture => request.FadeIn(picture), "");
    }

    protected override void Apply()
    {
        hanger.Play();
        ZevevidaSystem.ChangeCostume(CollectionId);
    }

    protected override void Retry() => CharacterView.RetryFailedLoad();
}

/// <summary>A piece of music; the one that plays cannot be pressed.</summary>
public sealed class BgmMenuIcon : BaseMenuIcon
{
    protected override void Apply() => ZevevidaSystem.ChangeBgm(CollectionId);

    protected override void Select() => DressupMenuManager.SelectMenuIcon(this, true);
}

/// <summary>A line to listen to; it is never selected, so each tap plays it.</summary>
public sealed class VoiceMenuIcon : BaseMenuIcon
{
    protected override void Apply() => ZevevidaSystem.PlayCharaVoice(CollectionId);

    protected override void Select() { }
}

/// <summary>A tile that shows a small copy of a room or still.</summary>
public abstract class PictureMenuIcon : BaseMenuIcon
{
    public required RawPicture iconBG;
    public required Node iconDefault,
        goMarkMovie;

    protected virtual bool Moves => false;

    protected virtual (string Bundle, string Asset) PictureOf(string code) => (Names.GetZevevidaBgAssetBundleName(code), code);

    protected override void Show(MasterCollection.List collection)
    {
        ShowTitleWhileHeld(collection.title);
        goMarkMovie.Active = Moves;
        var (bundle, asset) = PictureOf(collection.collection_code);
        SceneManager.StartCoroutineByInstance(Load(bundle, asset, PictureRequest.Begin(iconBG, iconDefault)));
    }

    static IEnumerator Load(string bundle, string asset, PictureRequest request)
    {
        var load = Manager.LoadAsset(bundle, asset, null, "");
        yield return load;
        if (load.Error == AssetBundleError.None)
            request.FadeIn(load.GetAsset<Texture>());
    }
}

/// <summary>A room.</summary>
public sealed class BackGroundMenuIcon : PictureMenuIcon
{
    protected override bool Moves => ResponseCache.GetMasterHomeImage(CollectionId) is { IsMultiBg: true };

    protected override void Apply() => ZevevidaSystem.ChangeBackGround(CollectionId);
}

/// <summary>A still that does not move.</summary>
public sealed class StillMenuIcon : PictureMenuIcon
{
    protected override void Apply() => ZevevidaSystem.ChangeStill(CollectionId);
}

/// <summary>A still that moves and speaks.</summary>
public sealed class MovieStillIcon : PictureMenuIcon
{
    protected override bool Moves => true;
    protected override int Owner => ZevevidaSystem.CharacterType;

    protected override (string Bundle, string Asset) PictureOf(string code)
    {
        var asset = $"icon_bg_movie_still_{code}";
        return (Names.GetCollectionStillAssetBundleName(asset), asset);
    }

    protected override void Apply() => ZevevidaSystem.ChangeMovieStill(CollectionId);
}
