namespace KITRA.Gacha.Animation;

using Engine;
using KITRA.Data;
using KITRA.Gacha.UI;
using KITRA.Util.Sound;
using VemraUtil.Animation;

/// <summary>The changes of scene in the presentation: to the table, to the row of letters, back to the page.</summary>
public sealed class GachaAnimation : AnimationBase
{
    const string gachaStartClipName = "Gacha_01_Start",
        gachaResultClipName = "Gacha_02_Result",
        gachaBackClipName = "Gacha_03_Back";

    public Operation PlayGachaStart() => Play(gachaStartClipName);

    public Operation PlayGachaResult() => Play(gachaResultClipName);

    public Operation PlayGachaBack() => Play(gachaBackClipName);

    public void GachaStartSkip()
    {
        if (cachedAnm!.IsPlayingClip(gachaStartClipName))
            Skip(gachaStartClipName);
    }

    public void PlayPlanchetteStandbySE() => SePlayer.PlaySE(SeId.GachaPlanchetteStanby, false);
}

/// <summary>Turns the leaf of the case to another board.</summary>
public sealed class BookAnimation : AnimationBase
{
    const string nextPageClipName = "Page_Next";

    public Node? inputBlocker;

    int gachaId = -1;

    public void PlayPageNext(int nextGachaId)
    {
        gachaId = nextGachaId;
        SetActive(inputBlocker, true);
        Play(nextPageClipName, () => SetActive(inputBlocker, false));
        SePlayer.PlaySE(SeId.GachaPageForward, false);
    }

    /// <summary>The clip calls it when the leaf covers the page.</summary>
    public void PageInfoChange() => Node.GetAbove<GachaTop>()!.UpdateGachaView(GachaDataManager.Get(gachaId, false));
}
