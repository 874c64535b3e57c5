namespace KITRA.CardCutin;

using KITRA.CardCutin.Loader;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Gacha;
using KITRA.Network.Response;
using VoiceId = KITRA.Gacha.VoiceManager.GachaVoiceId;

/// <summary>Shows what the player has just received, one after the other over the whole screen.</summary>
public sealed class CardCutinController : BehaviourSingleton<CardCutinController>
{
    const string Template = "CardCutin/Cutin_Card_UI";

    /// <summary>How long a card that is skipped still covers the screen.</summary>
    public const float FadeSeconds = .2f;

    /// <summary>Each arrival is a flash, however fast somebody taps.</summary>
    readonly FlashPace arrivals = new();

    CardCutinView? view;
    Routine? coCurrentProc;
    CutinData? currentData;
    bool isTapped;

    /// <summary>It hides the screen behind it.</summary>
    public static bool IsCovering =>
        Singletons.Find<CardCutinController>() is { view: { Node.Active: true } shown }
        && shown.Node.Get<Group>() is not { Alpha: < 1 };

    /// <summary>
    /// Shows what became of received cards, on a view of its own: new, a raised skill, or the item that one too many turned
    /// into. Results that name no card are passed over. The back key counts as a tap.
    /// </summary>
    public static IEnumerator Show(params IEnumerable<CardResult> received)
    {
        var entries = CutinEntries.Of(received.Where(result => result.card_id > 0), false);
        if (entries.Count == 0 || Templates.Load<CardCutinView>(Template) is not { } view)
            yield break;
        using var alone = new Hold(Off.Overlays);
        var controller = Instance;
        BackButtonManager.SetBackAction(controller.OnBackKey);
        try
        {
            yield return controller.Play(view, entries, true);
        }
        finally
        {
            if (BackButtonManager.IsExistInstance)
                BackButtonManager.DelItemBackAction(controller.OnBackKey);
        }
    }

    public static IEnumerator Proc(CardCutinView view, CardResult[] cardResultData, bool isDestroy, bool noUser) =>
        Instance.Play(view, CutinEntries.Of(cardResultData, noUser), isDestroy);

    public static IEnumerator Proc(CardCutinView view, GachaResult.Lot[] lotData, bool isDestroy, bool noUser) =>
        Instance.Play(view, CutinEntries.Of(lotData, noUser), isDestroy);

    /// <summary>Loads the art ahead, so that nobody waits for it later.</summary>
    public static void Preload(GachaResult.Lot[] lotData) => StartCoroutineByInstance(LoadArt(CutinEntries.Of(lotData, false)));

    public static void Cleanup()
    {
        if (Singletons.Find<CardCutinController>() is not { } controller)
            return;
        controller.coCurrentProc?.Stop();
        controller.view = null;
        controller.currentData = null;
        CardCutinLoader.Cleanup();
    }

    void OnBackKey()
    {
        BackButtonManager.SetBackAction(OnBackKey);
        OnTap();
    }

    static IEnumerator LoadArt(List<CutinData> entries)
    {
        foreach (var card in entries.OfType<CardCutinData>())
            yield return CardCutinLoader.LoadCutInData(card.CardCode, card.ImageId);
    }

    IEnumerator Play(CardCutinView shown, List<CutinData> entries, bool isDestroy)
    {
        view = shown;
        SetActive(shown, false);
        try
        {
            if (
                entries
                    .OfType<CardCutinData>()
                    .Any(card => CardCutinLoader.GetCutInCardResource(card.CardCode, card.ImageId) == null)
            )
                yield return LoadArtBehindOverlay(entries);
            UIBase.SetEventTriggerOnClick(shown.eventTrigger, OnTap);
            UIBase.LetEnterPress(shown.eventTrigger);
            foreach (var entry in entries)
            {
                yield return arrivals.Await();
                if (!shown.Exists())
                    break;
                SetActive(shown, true);
                if (isDestroy && currentData == null)
                    FadeIn(shown.Node);
                currentData = entry;
                shown.ShowSign(entry.LotIndex);
                coCurrentProc = StartRoutine(
                    entry switch
                    {
                        CardCutinData card => PlayCardCutin(shown, card),
                        CardPartsCutinData scraps => PlayCardPartsCutin(shown, scraps),
                        _ => PlayItemCutin(shown, (ItemCutinData)entry),
                    }
                );
                yield return Wait.While(() => coCurrentProc.IsRunning);
                shown.ShowTapHint();
                yield return null;
                isTapped = false;
                yield return Wait.Until(() => isTapped || !shown.Exists());
                SePlayer.PlaySE(SeId.Select, false);
            }
            if (isDestroy && shown.Exists())
                yield return Tween.Fade(shown.Node, 0, FadeSeconds);
        }
        finally
        {
            Cleanup();
            // One that was skipped still stands there.
            if (isDestroy)
                Tween
                    .Fade(shown.Node, 0, shown.Node.Get<Group>() is { Alpha: 0 } ? 0 : FadeSeconds)
                    .OnFinished(shown.Node.Destroy);
        }
    }

    static void FadeIn(Node shown)
    {
        shown.Need<Group>().Alpha = 0;
        Tween.Fade(shown, 1, FadeSeconds);
    }

    static IEnumerator LoadArtBehindOverlay(List<CutinData> entries)
    {
        LoadingManager.SetSimpleLoading(true);
        try
        {
            yield return LoadArt(entries);
        }
        finally
        {
            LoadingManager.SetSimpleLoading(false);
        }
    }

    static IEnumerator PlayCardCutin(CardCutinView view, CardCutinData card)
    {
        view.Init(card);
        var sound = (Rarity)card.Rarity switch
        {
            Rarity.UR => SeId.CardCutinUR,
            Rarity.SSR => SeId.CardCutinSSR,
            _ => SeId.CardCutinNormal,
        };
        SePlayer.PlaySE(sound, false);
        Speak(card);
        yield return card.Rarity >= (int)Rarity.SSR ? view.anim.PlayCardRareIn() : view.anim.PlayCardNormalIn();
        if (card.IsSkillUP)
            yield return view.anim.PlaySkillLvUp();
        if (card.IsItemChange)
            yield return view.anim.PlayItemChange();
    }

    static IEnumerator PlayCardPartsCutin(CardCutinView view, CardPartsCutinData scraps)
    {
        view.Init(scraps);
        SePlayer.PlaySE(SeId.CardCutinNormal, false);
        yield return view.anim.PlayCardPartsIn();
    }

    static IEnumerator PlayItemCutin(CardCutinView view, ItemCutinData item)
    {
        view.Init(item);
        SePlayer.PlaySE(SeId.CardCutinNormal, false);
        yield return view.anim.PlayItemIn();
    }

    static void Speak(CardCutinData card)
    {
        if (card.CardCode == "")
            return;
        var common = card.CharaCardData != null ? VoiceId.CHARA_COMMON : VoiceId.MEMORY_COMMON;
        var steps = Math.Clamp(card.Rarity - (int)Rarity.R, 0, 2);
        // Not overlapping, so that the next card cuts it.
        VoiceManager.PlayVoice(card.CharaId < 1 ? (int)CharacterNo.Hesker : card.CharaId, common + steps, false);
    }

    void OnTap()
    {
        isTapped = true;
        Skip();
    }

    /// <summary>Jumps to the end of the entry that plays; a new card always plays to its end.</summary>
    public void Skip()
    {
        if (coCurrentProc is not { IsRunning: true } || !view.Exists() || currentData is CardCutinData { IsNew: true })
            return;
        TapSound.Ensure(SeId.Select);
        coCurrentProc.Stop();
        view.anim.Skip();
        if (currentData is CardCutinData { IsSkillUP: true })
            view.anim.SkipSkillUp();
        else if (currentData is CardCutinData { IsItemChange: true })
            view.anim.SkipItemChange();
    }
}
