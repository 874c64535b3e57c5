/*
 * Loads, shows and removes the moving picture of a card, with a cross-fade from one to the next.
 * _LoadMovieStill frees the old data, puts the old view aside as passingStill, fills a new view
 * and fades it in. FadeMovieStillOut and, after the fade, HideMovieStill take it away when a
 * costume or a plain still follows. preCardCode is set only while a still is loaded; lip movement,
 * unloading and the swap for a flat picture depend on it.
 */
namespace KITRA.SceneZevevida.Character;

using KITRA.Common.Card;
using KITRA.Common.Loading;
using KITRA.SceneZevevida.UI;
using KITRA.Util.Still;
using Kind = KITRA.Util.Still.StillUtil.AnimationKind;

public sealed partial class Character
{
    /// <summary>The card whose movie still is loaded, and which of its two pictures.</summary>
    string? preCardCode;
    int movieStillImageNo = -1;

    /// <summary>The one before, until the next has faded in over it.</summary>
    StillObjL? passingStill;
    Routine? animationLoop;
    bool isLipOn;

    /// <summary>A movie still hides the place behind it.</summary>
    public static bool CoversPlace => instance is { passingStill: not null } or { moveStillObj.Node.Active: true };

    IEnumerator _LoadMovieStill()
    {
        UnloadMovieStill();
        if (ResponseCache.GetMasterCollection(movieStillId) is not { } collection)
            yield break;
        var row = ResponseCache.MetaGetData?.master_movie_still.list?.FirstOrDefault(x => x.collection_id == movieStillId);
        var type = (MovieStillType)(row?.movie_still_type ?? 0);
        var cardCode = collection.GetCardCode();
        var imageNo = StillLoops.ImageNo(type);
        // Must come before the load, which fills moveStillObj: the picture on screen has to be in
        // passingStill by then.
        PutStillAside();
        LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return StillUtil.LoadStillDataCharaAndBGL(cardCode, moveStillObj, ImageStillObj, imageNo, "", true, true, true);
        }
        finally
        {
            if (LoadingManager.IsExistInstance)
                LoadingManager.SetSimpleLoading(false);
        }
        moveStillObj?.Node.Need<Group>().Alpha = 1;
        moveStillObj?.FadeIn(BackGroundManager.CrossFadeSeconds, DropPassingStill);
        PutAside();
        Dismiss();
        // UnloadMovieStill frees the data by this number and the card code, so both must name what
        // was just loaded.
        movieStillImageNo = imageNo;
        preCardCode = cardCode;
        animationLoop = ZevevidaSystem.StartCoroutineByInstance(
            StillUtil.SetLoopAnimation(moveStillObj?.StillChara, StillLoops.Of(type))
        );
    }

    /// <summary>The next one gets a view of its own, unless the present one shows nothing yet.</summary>
    void PutStillAside()
    {
        if (moveStillObj is { Node.Active: true } shown)
        {
            // Keeps it to two views at a time: one still fading from an earlier change goes at
            // once.
            DropPassingStill();
            passingStill = shown;
            moveStillObj = Instantiate(shown, shown.Node.Parent);
            SetActive(moveStillObj, false);
        }
        moveStillObj?.Node.Need<Group>().Alpha = 0;
    }

    void DropPassingStill()
    {
        passingStill?.Node.Destroy();
        passingStill = null;
    }

    protected override void OnFrame() => StillLip();

    /// <summary>Moves the lips of a movie still while a voice plays.</summary>
    void StillLip()
    {
        var isSpeaking = preCardCode != null && Sound.Manager.CurrentVoiceSource is { IsPlaying: true };
        // Acts only on a change. Unloading clears preCardCode, which counts as silence, so the
        // lips start anew on the next still if the voice goes on.
        if (isSpeaking == isLipOn)
            return;
        isLipOn = isSpeaking;
        if (isSpeaking)
            StillUtil.SetAnimation(moveStillObj?.StillChara, Kind.Lip, true);
        else
            StillUtil.SetEmptyAnimation(moveStillObj?.StillChara, StillUtil.GetTrack(Kind.Lip), 0);
    }

    /// <summary>The next place stands behind it by now.</summary>
    void FadeMovieStillOut()
    {
        passingStill?.FadeOut(BackGroundManager.CrossFadeSeconds);
        moveStillObj?.FadeOut(BackGroundManager.CrossFadeSeconds);
    }

    /// <summary>
    /// Comes after the fade, as it takes the views off at once. moveStillObj is kept, switched off,
    /// for the next still.
    /// </summary>
    void HideMovieStill()
    {
        UnloadMovieStill();
        DropPassingStill();
        SetActive(moveStillObj, false);
        ImageStillObj.Node.Active = false;
    }

    void UnloadMovieStill()
    {
        // The loop animates the still, so it ends before the data goes.
        animationLoop?.Stop();
        if (preCardCode != null)
            StillUtil.UnloadStillData(preCardCode, movieStillImageNo);
        preCardCode = null;
    }

    /// <summary>
    /// isMovieStill is true from the request on, but cardCode stays null until the load is done, so
    /// check both. Without a view the results are null, -1 and false.
    /// </summary>
    public static void GetMovieStillData(out string? cardCode, out int imageNo, out bool isMovieStill)
    {
        cardCode = instance?.preCardCode;
        imageNo = instance?.movieStillImageNo ?? -1;
        isMovieStill = instance is { movieStillId: > 0, bStill: false };
    }

    /// <summary>Swaps the movie still for its flat picture or back, so that no screenshot shows half-closed eyes.</summary>
    public static IEnumerator MovieStillChangeImage(bool isImage)
    {
        if (instance is not { preCardCode: { } cardCode, ImageStillObj: { } flat } view)
            yield break;
        // The flat picture is shown only if its load reports it whole; otherwise the movie still
        // stays.
        var showsFlat = false;
        if (isImage)
            yield return StillUtil.LoadImageDataCharaAndBGL(
                cardCode,
                flat.StillChara,
                flat.StillBG,
                view.movieStillImageNo,
                "",
                isWhole => showsFlat = isWhole
            );
        SetActive(flat, showsFlat);
        SetActive(view.moveStillObj, !showsFlat);
    }
}
