namespace KITRA.SceneZevevida.Character;

using KITRA.Common;
using KITRA.Emote;
using KITRA.SceneHome.CSV;
using KITRA.SceneZevevida.UI;
using KITRA.Util.Still;
using VemraUtil.Emote;

/// <summary>Shows the selected character: in a costume, as a movie still, or not at all before a plain still.</summary>
public sealed partial class Character : BehaviourBase
{
    const float FadeSeconds = .2f;

    static Character? instance;

    public required Node playerTemplate,
        parentCharacter;
    public required ClipPlayer animCharaScale;
    public StillObjL? moveStillObj;
    public required ImageStillObjL ImageStillObj;

    /// <summary>The burst that hides a change of costume.</summary>
    public required Particles sparks;

    LayeredCharacter? player;

    /// <summary>Whoever stood there before stays until the next one is dressed.</summary>
    LayeredCharacter? leaving;
    LipSync? lipSynch;
    int characterId = -1,
        costumeId = -1,
        movieStillId = -1;
    bool bStill,
        leavesStill;
    Routine? load,
        linesLoad;
    Dictionary<string, List<ConditionData>> linesOfKey = [];

    /// <summary>A still or movie still is on its way.</summary>
    public static bool IsLoading => instance is { movieStillId: > 0, load.IsRunning: true };

    public int charactorID => characterId;
    public int costumeID => costumeId;
    public LayeredCharacter? emotePlayer => player;

    protected override void OnCreate() => instance ??= this;

    /// <summary>Particles would burst again when the view is shown.</summary>
    protected override void OnDisable() => sparks.Node.Active = false;

    protected override void OnDestroy()
    {
        load?.Stop();
        linesLoad?.Stop();
        UnloadMovieStill();
        if (instance == this)
            instance = null;
        base.OnDestroy();
    }

    public static void LoadCharacterProc(int charaId, int costumeId)
    {
        setCostumeId(costumeId);
        instance?.Show(charaId, 0, false, instance._LoadCharacter());
    }

    /// <summary>Asks again for a costume whose download failed.</summary>
    public static void RetryFailedLoad()
    {
        if (instance is { player.IsInitialised: false, load.IsRunning: false } view)
            LoadCharacterProc(view.characterId, view.costumeId);
    }

    /// <summary>The background shows the still; this only takes the character away.</summary>
    public static void LoadStillProc(int charaId, int stillId) => instance?.Show(charaId, stillId, true, instance._LoadStill());

    public static void LoadMovieStillProc(int charaId, int stillId) =>
        instance?.Show(charaId, stillId, false, instance._LoadMovieStill());

    public static void setCostumeId(int costumeId) => instance?.costumeId = costumeId;

    /// <summary>Stops a running load. Loads run on ZevevidaSystem, so they end even while another app hides the view.</summary>
    void Show(int charaId, int stillId, bool isPlainStill, IEnumerator loading)
    {
        load?.Stop();
        if (characterId != charaId)
            LoadLines(charaId);
        if (characterId > 0 && characterId != charaId)
            Loader.UnloadCharacter(characterId);
        characterId = charaId;
        var wasStill = movieStillId > 0;
        movieStillId = stillId;
        leavesStill = wasStill;
        bStill = isPlainStill;
        load = ZevevidaSystem.StartCoroutineByInstance(loading);
    }

    void LoadLines(int charaId)
    {
        linesLoad?.Stop();
        linesOfKey = [];
        linesLoad = ZevevidaSystem.StartCoroutineByInstance(
            HomeCsvManager.LoadCharacterCsv(charaId, lines => linesOfKey = lines)
        );
    }

    /// <summary>What the character that is shown may say then; nothing while its lines are on their way.</summary>
    public static List<ConditionData> LinesOn(HomeCsvManager.ReactionType moment) =>
        instance?.linesOfKey.GetValueOrDefault(HomeCsvManager.GetReactionKey(moment)) ?? [];

    IEnumerator _LoadCharacter()
    {
        PutAside();
        player = Instantiate(playerTemplate, parentCharacter)?.Get<LayeredCharacter>();
        lipSynch = EmotePlayerBase.SetLipSynchInfo(player, null, null);
        if (player is { } model)
            yield return _LoadEmoteCharacter(model);
    }

    IEnumerator _LoadEmoteCharacter(LayeredCharacter model)
    {
        model.Alpha = 0;
        model.Alignment = CharacterAlignment.Bottom;
        if (ResponseCache.GetMasterCollection(costumeId) is { } costume)
            yield return Loader.LoadCharacterByCollectionData(model, characterId, costume.collection_code, "");
        if (!model.IsInitialised)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("ZEVEVIDA_COSTUME_FAILED"));
        yield return UntilPlaceIsReady();
        FadeMovieStillOut();
        // Comes as the person of an old still goes, so that neither two stand there nor nobody. Out of a plain one they go later.
        if (leavesStill)
            yield return Wait.Seconds(BackGroundManager.CrossFadeSeconds / (CoversPlace ? 4 : 2));
        sparks.Node.Active = false;
        sparks.Node.Active = model.IsInitialised && (leavesStill || leaving is { IsInitialised: true });
        if (sparks.Node.Active)
            SePlayer.PlaySE(SeId.CostumeOn, false);
        Fade(model, 1);
        Dismiss();
        yield return Wait.Seconds(BackGroundManager.CrossFadeSeconds);
        HideMovieStill();
    }

    IEnumerator _LoadStill()
    {
        PutAside();
        yield return UntilPlaceIsReady();
        Dismiss();
        FadeMovieStillOut();
        yield return Wait.Seconds(BackGroundManager.CrossFadeSeconds);
        HideMovieStill();
    }

    /// <summary>Person and place change together, or one would see the person of an old still beside the new one.</summary>
    static IEnumerator UntilPlaceIsReady()
    {
        // The place is asked for right after the person.
        yield return null;
        yield return Wait.Until(static () => ZevevidaUI.IsBgLoaded);
    }

    /// <summary>Makes room for another person; one who was never seen goes at once.</summary>
    void PutAside()
    {
        if (leaving.Exists())
            player?.Node.Destroy();
        else
            leaving = player;
        player = null;
        lipSynch = null;
    }

    void Dismiss()
    {
        if (leaving is { } old && old.Exists())
            Fade(old, 0).OnFinished(old.Node.Destroy);
        leaving = null;
    }

    static Tween Fade(LayeredCharacter model, float alpha)
    {
        // As one picture only while fading, when the layers would show through each other: it costs more to draw.
        model.DrawsToTexture = true;
        return Tween.Fade(model.Node, alpha, FadeSeconds).OnFinished(() => model.DrawsToTexture = false);
    }

    public static void SetMotion(string motionID)
    {
        if (instance is { player: { } model } view)
            EmotePlayerBase.PlayMotion(model, MotionPathManager.GetMotionPathFromCharaID(view.characterId, motionID));
    }

    /// <summary>Ends the expression of the last line.</summary>
    public static void RelaxFace() =>
        EmotePlayerBase.PlayTimeLineByOrderType(instance?.player, EmotePlayerBase.TimelineType.FACIAL, "");

    public static void SetLipSynch() => instance?.StartRoutine(instance._SetLipSynch());

    IEnumerator _SetLipSynch()
    {
        yield return Wait.While(static () => Sound.Manager.IsLoadVoice);
        if (Sound.Manager.CurrentVoiceSource is { } voice)
            lipSynch?.Target = voice;
    }

    public static void PlayScaleUp() => instance?.StartRoutine(instance.Zoom("Chara_Scale_Up"));

    public static void PlayScaleDown() => instance?.StartRoutine(instance.Zoom("Chara_Scale_Down"));

    IEnumerator Zoom(string clip)
    {
        player?.SwingsWithNode = false;
        yield return animCharaScale.Play(clip);
        player?.SwingsWithNode = true;
    }
}
