namespace KITRA.SceneZevevida.Character;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Emote;
using KITRA.Localize;
using KITRA.Network;
using KITRA.SceneHome.CSV;
using KITRA.Util.Still;
using VemraUtil.Emote;

/// <summary>Shows the selected character: in a costume, as a movie still, or not at all before a plain still.</summary>
public sealed partial class Character : BehaviourBase
{
    const float FadeSeconds = .2f;

    static Character? instance;

    public Node? playerTemplate,
        parentCharacter;
    public ClipPlayer? animCharaScale;
    public StillObjL? moveStillObj;
    public ImageStillObjL? ImageStillObj;

    /// <summary>The burst that hides a change of costume.</summary>
    public Particles? sparks;

    LayeredCharacter? player;
    LipSync? lipSynch;
    int characterId = -1,
        costumeId = -1,
        movieStillId = -1;
    bool bStill;
    Routine? load;

    /// <summary>A still or movie still is on its way.</summary>
    public static bool IsLoading => instance is { movieStillId: > 0, load.IsRunning: true };

    public int charactorID => characterId;
    public int costumeID => costumeId;
    public LayeredCharacter? emotePlayer => player;

    protected override void OnCreate() => instance ??= this;

    /// <summary>Particles would burst again when the view is shown.</summary>
    protected override void OnDisable() => SetActive(sparks, false);

    protected override void OnDestroy()
    {
        load?.Stop();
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
        if (characterId > 0 && characterId != charaId)
            Loader.UnloadCharacter(characterId);
        characterId = charaId;
        movieStillId = stillId;
        bStill = isPlainStill;
        load = ZevevidaSystem.StartCoroutineByInstance(loading);
    }

    IEnumerator _LoadCharacter()
    {
        if (!player.Exists())
        {
            player = Instantiate(playerTemplate, parentCharacter)?.Get<LayeredCharacter>();
            lipSynch = EmotePlayerBase.SetLipSynchInfo(player, null, null);
        }
        yield return _LoadEmoteCharacter();
        yield return HomeCsvManager.LoadCharacterCsv(characterId);
    }

    IEnumerator _LoadEmoteCharacter()
    {
        HideMovieStill();
        if (player is not { } model)
            yield break;
        SetActive(sparks, false);
        SetActive(sparks, model.IsInitialised);
        EmotePlayerBase.UnLoadEmoteCharacterData(model);
        EmotePlayerBase.RefleshTimelines(model);
        if (ResponseCache.GetMasterCollection(costumeId) is not { } costume)
            yield break;
        yield return Loader.LoadCharacterByCollectionData(model, characterId, costume.collection_code, "");
        if (!model.IsInitialised)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("ZEVEVIDA_COSTUME_FAILED"));
        model.Alignment = CharacterAlignment.Bottom;
        // As one picture only while fading, when the layers would show through each other: it costs more to draw.
        model.DrawsToTexture = true;
        model.Alpha = 0;
        Tween.Run(model.Node, share => model.Alpha = share, FadeSeconds).OnFinished(() => model.DrawsToTexture = false);
    }

    IEnumerator _LoadStill()
    {
        HideMovieStill();
        RemovePlayer();
        yield return HomeCsvManager.LoadCharacterCsv(characterId);
    }

    void RemovePlayer()
    {
        player?.Node.Destroy();
        player = null;
        lipSynch = null;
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
        yield return animCharaScale?.Play(clip);
        player?.SwingsWithNode = true;
    }
}
