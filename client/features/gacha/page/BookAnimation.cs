namespace KITRA.Gacha.Animation;

using KITRA.Gacha.UI;
using VemraUtil.Animation;

/// <summary>Turns the leaf of the case to another board.</summary>
public sealed class BookAnimation : AnimationBase
{
    const string nextPageClipName = "Page_Next";

    public required Node inputBlocker;

    int gachaId = -1;

    public delegate void PageNextDelegate(int gachaId);

    /// <summary>Bound while the app is open.</summary>
    public static PageNextDelegate? Call_PageNext { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Call_PageNext = PlayPageNext;
    }

    protected override void OnDestroy()
    {
        Call_PageNext = null;
        base.OnDestroy();
    }

    /// <summary>The clip calls it when the leaf covers the page.</summary>
    public void PageInfoChange() => GachaTop.Call_GahaViewUpdate?.Invoke(GachaDataManager.Get(gachaId, false), true);

    void PlayPageNext(int nextGachaId)
    {
        gachaId = nextGachaId;
        Play(nextPageClipName);
        SePlayer.PlaySE(SeId.GachaPageForward, false);
        GachaCoroutineManager.StartCoroutineByInstance(DisableEventSystemInAnimation());
    }

    IEnumerator DisableEventSystemInAnimation()
    {
        inputBlocker.Active = true;
        yield return Wait.While(() => IsPlaying);
        inputBlocker.Active = false;
    }
}
