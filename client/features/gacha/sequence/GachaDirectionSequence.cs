namespace KITRA.SceneGacha.Sequence;

using KITRA.CardCutin;
using KITRA.Common.Loading;
using KITRA.Gacha;
using KITRA.Gacha.Animation;
using KITRA.Gacha.Direction;
using KITRA.Gacha.UI;
using KITRA.Util.Sequence;
using Lot = KITRA.Network.Response.GachaResult.Lot;
using Omen = KITRA.Gacha.PromotionController.VillaBoardPromotion;
using TextGenerator = KITRA.Gacha.Direction.TextGenerator;

/// <summary>The presentation: the glass finds the letters, they open, the cards arrive. A tap jumps to the cards, Skip to the results.</summary>
public sealed class GachaDirectionSequence : SequenceBase<SceneGacha>
{
    Routine? coProcess,
        coCardCutin;
    bool isSkipped;

    OptionDirection Draw => (OptionDirection)option;

    /// <summary>What was in the letters, then the cards that the draws have earned beside them.</summary>
    Lot[] Arrivals =>
        [
            .. Draw.response.lot ?? [],
            .. (Draw.response.count_reward ?? [])
                .Where(reward => reward.card_result.card_id > 0)
                .Select(reward => new Lot { lot_type = (int)GachaLotType.Card, card_result = reward.card_result }),
        ];

    public override IEnumerator Execute()
    {
        var top = scene.gachaTop;
        var lots = Draw.response.lot ?? [];
        top.EnabledTapblocker = true;
        SceneGacha.IsDirectioning = true;
        using var alone = new Hold(Off.Notices);
        Device.KeepAwake = true;
        scene.directionTop.Init(Draw.isVirtual);
        scene.resultTop.Init(Draw.response, Draw.gachaId);
        CardCutinController.Preload(Arrivals);
        var signs = TextGenerator.Generate(lots.Length);
        scene.cardCutinView.Signs = signs;

        top.StartSkip(Skip);
        top.OfferTap(SkipToCardCutin);
        coProcess = GachaCoroutineManager.StartCoroutineByInstance(
            Process(signs, [.. lots.Select(lot => new DirectionData(lot))])
        );
        // Poll, because stopping a routine also stops those that yield its handle.
        yield return Wait.While(() => coProcess.IsRunning);
        top.OfferTap(null);
        if (!isSkipped)
            yield return CardCutinProc();
        top.EndSkip();
        yield return EndProc();
        var isGuided = SceneGacha.IsTutorialResult && manager is SequenceManager { HasTutorial: true };
        NextSeq((int)(isGuided ? Sequence.TutorialResult : Sequence.Result));
    }

    public override void Exit()
    {
        Device.KeepAwake = false;
        SceneGacha.IsDirectioning = false;
        scene.gachaTop.EnabledTapblocker = false;
        SePlayer.StopSE(SeId.GachaResultList);
    }

    IEnumerator Process(string text, DirectionData[] directionData)
    {
        yield return StartProc(PromotionController.ChooseOmen(directionData));
        yield return PlanchetteProc(text, directionData);
        yield return ResultListProc(text, directionData);
    }

    IEnumerator StartProc(Omen omen)
    {
        scene.header.HeaderOut();
        scene.directionTop.SetPlanchetteRareObj(omen == Omen.PlanchetteAndSkull);
        scene.directionTop.SetSkullEye(omen != Omen.None);
        SePlayer.PlaySE(SeId.GachaBookBurnup, false);
        yield return GachaAnimation.Call_GachaStart?.Invoke();
    }

    IEnumerator PlanchetteProc(string text, DirectionData[] directionData)
    {
        yield return scene.directionTop.ProcPlanchette(text, directionData);
        yield return Wait.Seconds(.5f);
    }

    static void PlayWordResultSE() => SePlayer.PlaySE(SeId.GachaWordResult, false);

    IEnumerator ResultListProc(string text, DirectionData[] directionData)
    {
        var letters = scene.resultList;
        letters.Init(text, directionData, PlayWordResultSE);
        yield return GachaAnimation.Call_GachaResult?.Invoke();
        SePlayer.PlaySE(SeId.GachaResultList, true);
        letters.PlayResultOpen();
        yield return Wait.While(letters.IsPlayingAnimations);
        if (directionData.Any(data => data.IsPromotion))
        {
            SePlayer.PlaySE(SeId.GachaWordResultChange, false);
            letters.Tremble();
            yield return Wait.Seconds(.7f);
            letters.PlayResultChange();
            yield return Wait.While(letters.IsPlayingAnimations);
        }
        yield return Wait.Seconds(.5f);
        SePlayer.FadeSE(SeId.GachaResultList, 1, 0);
    }

    IEnumerator CardCutinProc()
    {
        coCardCutin = GachaCoroutineManager.StartCoroutineByInstance(
            CardCutinController.Proc(scene.cardCutinView, Arrivals, false, false)
        );
        yield return Wait.While(() => coCardCutin.IsRunning && !scene.cardCutinView.IsActive);
        // The table need not be drawn below the cards.
        scene.directionTop.Node.Active = !scene.cardCutinView.IsActive;
        yield return Wait.While(() => coCardCutin.IsRunning);
    }

    IEnumerator EndProc()
    {
        using var still = new Hold(Off.Input);
        yield return LoadingManager.SetScreenCaptureLoading(false);
        scene.cardCutinView.Node.Active = false;
        scene.directionTop.Clear();
        scene.resultList.Clear();
        yield return GachaAnimation.Call_GachaBack?.Invoke();
        GachaTop.Call_GachaViewReset?.Invoke(NextGachaId(GachaController.Displayed()));
        LoadingManager.SetSimpleLoading(false);
    }

    /// <summary>A board that is gone is followed by one of its name, else by the one that has taken its place.</summary>
    int NextGachaId(List<GachaDataManager.GachaData> boards)
    {
        if (boards.Exists(board => board.GachaId == Draw.gachaId))
            return Draw.gachaId;
        var namesake = GetSameNameGachaId(boards, Draw.gachaId);
        return namesake > 0 ? namesake : boards.ElementAtOrDefault(Draw.gachaIndex)?.GachaId ?? -1;
    }

    static int GetSameNameGachaId(List<GachaDataManager.GachaData> validGachas, int selectGachaId)
    {
        var name = ResponseCache.GetMasterGacha(selectGachaId)?.gacha_name;
        return validGachas.Find(board => board.MasterData!.gacha_name == name)?.GachaId ?? 0;
    }

    void Skip()
    {
        isSkipped = true;
        SkipToCardCutin();
        coCardCutin?.Stop();
    }

    void SkipToCardCutin()
    {
        coProcess?.Stop();
        scene.directionTop.Skip();
        NoiseAnimation.Call_Skip_Noise?.Invoke();
        GachaAnimation.Call_Skip_GachaStart?.Invoke();
        SePlayer.StopSE(SeId.GachaResultList);
    }
}
