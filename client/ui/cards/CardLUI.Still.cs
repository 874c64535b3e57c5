namespace KITRA.Common.Card;

using KITRA.Util.Still;

// The moving still over the picture. It is loaded and counted as in use only while the view is shown.
public partial class CardLUI
{
    sealed record Still(CardFace Card, int ImageNo);

    public required StillObjS stillObj;
    public required Node stillMaskObj;
    public required Picture framImage;

    Still? wantedStill,
        usedStill;
    Routine? coLoadStill;

    protected override void OnEnable()
    {
        base.OnEnable();
        SetStill(wantedStill);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ReleaseStill();
    }

    /// <summary>Shows the still that another view of the card shows, and ends once it is there.</summary>
    public IEnumerator ShowStillOf(CardLUI other)
    {
        SetStill(other.usedStill);
        yield return Wait.Until(() => usedStill == wantedStill || coLoadStill is not { IsRunning: true });
        yield return null;
    }

    void SetStill(Still? still)
    {
        ReleaseStill();
        // The same card's other picture takes the place of the one that is shown, without the print between them.
        var isOtherPicture = still != null && IsActive && still.Card.CardId == wantedStill?.Card.CardId;
        if (!isOtherPicture)
            ShowStill(false);
        wantedStill = still;
        if (still != null && IsActive && stillObj.Exists())
            coLoadStill = StartRoutine(LoadStill(still, stillObj));
    }

    IEnumerator LoadStill(Still still, StillObjS views)
    {
        var isWhole = false;
        yield return StillUtil.LoadSkeletonDataCharaAndBGS(
            still.Card.Code,
            views.StillChara,
            views.StillBG,
            still.ImageNo,
            "",
            false,
            x => isWhole = x
        );
        if (!isWhole)
        {
            ShowStill(false);
            yield break;
        }
        still.Card.Data?.UseMovieStill(still.ImageNo, isEnd: false);
        usedStill = still;
        ShowStill(true);
        yield return StillUtil.SetLoopAnimation(views.StillChara, StillLoops.OfCard(still.Card.CardId, still.ImageNo));
    }

    void ShowStill(bool isShown)
    {
        stillObj.Node.Active = isShown;
        stillMaskObj.Active = isShown;
        framImage.Node.Active = isShown;
    }

    void ReleaseStill()
    {
        coLoadStill?.Stop();
        if (usedStill is not { Card.Data: { } data } still)
            return;
        usedStill = null;
        data.UseMovieStill(still.ImageNo, isEnd: true);
        if (data.GetUseMovieStillNum(still.ImageNo) == 0)
            UnloadStill(still.Card.Code, still.ImageNo);
    }

    static void UnloadStill(string cardCode, int imageNo)
    {
        StillUtil.UnloadStillData(cardCode, imageNo);
        Assets.ReleaseUnreferenced();
    }
}
