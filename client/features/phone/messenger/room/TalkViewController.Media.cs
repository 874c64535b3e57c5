/*
 * Takes a media entry through purchase to the full-screen viewer. OpenFullScreen either scrolls a
 * hidden price into view or starts OnFullScreen, which runs Buy first and opens the viewer only on
 * a true outcome. WillFullScreen and DidFullScreen bracket the whole run, purchase included.
 */
namespace KITRA.Chat.Room;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.SceneHome.App;
using KITRA.Shop;
using VemraUtil.Scene;

// Photos and videos on the whole screen; priced ones are bought first.
public sealed partial class TalkViewController
{
    Routine? viewing;

    // The scene loader hosts it, as the shop may hide the room meanwhile.
    void OpenFullScreen(TalkItem item)
    {
        // With the price out of sight the tap only scrolls, so the cost is seen before anything is
        // bought.
        if (item is { PurchaseCost: > 0, itemPicture: { } picture } && !IsSeen(picture.goCostRoot))
            BringIntoView(item.Node);
        else if (viewing is not { IsRunning: true })
            viewing = SceneManager.StartCoroutineByInstance(OnFullScreen(item));
    }

    IEnumerator OnFullScreen(TalkItem item)
    {
        WillFullScreen?.Invoke();
        var buy = Buy(item);
        yield return buy;
        if (buy.Result<bool>() && item.Exists())
        {
            var path = item.MediaType == MediaType.Movie ? ServerConfig.AssetUrl + "movie/" + item.ImagePath : item.ImagePath;
            if (createMoveRoot?.Invoke() is { } viewer)
                yield return viewer.Open(
                    item.MediaType,
                    path,
                    item.ThumbnailPath,
                    false,
                    false,
                    false,
                    false,
                    0,
                    0,
                    "",
                    null,
                    item.ImagePath
                );
            if (item.Exists())
                item.SetPaid();
        }
        // Reached after a refused purchase too, so WillFullScreen is still answered.
        if (this.Exists())
            DidFullScreen?.Invoke();
    }

    /// <summary>The outcome is whether the player may see it.</summary>
    IEnumerator Buy(TalkItem item)
    {
        // Set first, so that each early exit below counts as a refusal.
        yield return Outcome.False;
        // At a cost of 300 with 120 held, missing is 180 and the shop opens; with 300 held it is
        // skipped.
        if (item.PurchaseCost - ItemDataManager.RurerEdevTotalCount is > 0 and var missing)
        {
            yield return ShopShortageController.ShortageProc(missing, ItemType.RurerEdev, null, null, null, false, null);
            yield return Wait.While(() => this.Exists() && (AppSceneManager.IsCovered || !IsActive));
            // The shop may be left without enough, so the balance is read again.
            if (!item.Exists() || ItemDataManager.RurerEdevTotalCount < item.PurchaseCost)
                yield break;
        }
        Base? call = item switch
        {
            { PhotoData: { } photo } => new ScenarioBuyPhoto { post_data = { photo_id = photo.id, character_id = item.CharaId } },
            { MovieData: { } movie } => new ScenarioBuyMovie { post_data = { movie_id = movie.id, character_id = item.CharaId } },
            _ => null,
        };
        if (call != null)
            yield return call.SendCovered();
        // An entry with neither record sends no call and passes at once.
        if (call is null or { Status: Status.Success })
            yield return Outcome.True;
    }
}
