/*
 * Holds the one person at home and switches between the three forms. LoadCharacter, SetStill and
 * LoadCharaStill each bring in one form and put the others away; with both still flags off, the
 * model is meant. They are routines that load over several frames, so the new form is complete
 * only when they have run to their end. The static members work on the current instance and do
 * nothing, or return a neutral value, while there is none.
 */
namespace KITRA.SceneHome.Character;

using KITRA.Emote;
using KITRA.SceneHome.CSV;
using KITRA.Util.Still;
using VemraUtil.Emote;

/// <summary>The person at home: a model, a still that is the background, or a moving still.</summary>
public sealed partial class CharacterManager : BehaviourBase
{
    /// <summary>
    /// The first one created holds the place until it is destroyed.
    /// </summary>
    static CharacterManager? instance;

    /// <summary>Template of the model, and where it stands.</summary>
    public required Node characterPrefab,
        characterPos;
    public required StillObjL moveStillObj;
    public ImageStillObjL? ImageStillObj;
    public required Button button;

    /// <summary>
    /// Made from the template on the first LoadCharacter and reused afterwards. Unloading takes its
    /// data, not this object, so a value here does not mean that the model is the form shown.
    /// </summary>
    LayeredCharacter? emotePlayer;
    LipSync? emoteLipsynch;
    /// <summary>
    /// Stays at -1 until a first character or still has been loaded.
    /// </summary>
    int characterId = -1;
    bool isStill,
        isMovieStill,
        isActiveCharacter;
    Action? buttonSubAction;

    public static int CharacterId => instance?.characterId ?? -1;
    public static bool IsStill => instance?.isStill ?? false;
    public static bool IsMovieStill => instance?.isMovieStill ?? false;
    public static string CharacterName => KITRA.Data.CharacterManager.GetById(CharacterId)?.MasterCharacter?.title ?? "";

    public static bool EnableButton
    {
        set => SetActive(instance?.button, value);
    }

    /// <summary>Runs after each tap on the character.</summary>
    public static Action? ButtonSubAction
    {
        set => instance?.buttonSubAction = value;
    }

    /// <summary>Shows or hides the character at once.</summary>
    public static bool ActiveCharacter
    {
        set
        {
            if (instance is not { } person)
                return;
            // Can become true only with a model. Stills answer through their own flag or card
            // code, so this being false does not silence them.
            person.isActiveCharacter = value && person.emotePlayer.Exists();
            EmotePlayerBase.TweenAlpha(person.emotePlayer, value ? 1 : 0, 0, 0);
            person.SetStillAlpha(value ? 1 : 0);
        }
    }

    protected override void OnCreate()
    {
        instance ??= this;
        UIBase.SetButtonListener(button, OnTap);
    }

    protected override void OnDestroy()
    {
        ReleaseMovieStill();
        // Another instance that is destroyed must not take the place from the one in use.
        if (instance == this)
            instance = null;
        base.OnDestroy();
    }

    void OnTap()
    {
        SePlayer.PlaySE(SeId.Tap, false);
        // A tap during a line does not interrupt it, but the extra action below runs all the same.
        PlayTouchedCharaAnimation(true);
        buttonSubAction?.Invoke();
    }

    public static IEnumerator LoadCharacter(int charaId, bool bActive)
    {
        if (instance is not { characterPos: { } place } person)
            yield break;
        person.emotePlayer ??= Instantiate(person.characterPrefab, place)?.Get<LayeredCharacter>();
        // Checked before anything is put away, so a still that is shown stays if no model can be
        // made.
        if (person.emotePlayer is not { } model)
            yield break;
        person.LeaveMovieStill();
        person.isStill = false;
        EmotePlayerBase.RefleshTimelines(model);
        yield return Loader.LoadCharacterByCollectionData(model, charaId);
        // Without a costume of the player's, the character comes as shipped with the game.
        if (!model.IsInitialised)
            yield return Loader.LoadCharacter(model, charaId, 1, true, true, "");
        model.Alignment = CharacterAlignment.Bottom;
        // Lines and motions depend on the id, which changes only after this table has arrived.
        yield return HomeCsvManager.LoadCharacterCsv(charaId, lines => person.linesOfKey = lines);
        // No voice is playing yet; SetLipSync passes the source on with each line and does nothing
        // if this result is missing.
        person.emoteLipsynch = EmotePlayerBase.SetLipSynchInfo(model, null, null);
        person.characterId = charaId;
        // Comes last, so the model is shown only when its data, lines and id belong together.
        // Without it, the caller shows the character later.
        if (bActive)
            ActiveCharacter = true;
    }

    /// <summary>The background shows the character, who only speaks.</summary>
    public static IEnumerator SetStill(int charaId)
    {
        if (instance is not { } person)
            yield break;
        person.LeaveMovieStill();
        person.isStill = true;
        person.characterId = charaId;
        yield return HomeCsvManager.LoadCharacterCsv(charaId, lines => person.linesOfKey = lines);
        UnloadCharacter();
    }

    public static void UnloadCharacter() => EmotePlayerBase.UnLoadEmoteCharacterData(instance?.emotePlayer);

    public static IEnumerator PlayAppearCharacterProc(float fadeTime)
    {
        if (instance is not { } person)
            yield break;
        // The still has to be asked for first, because the model object may remain from earlier
        // while a still is shown.
        if (person.preStillCardCode != null)
        {
            for (float alpha = 0; alpha < 1; alpha += Clock.Delta / fadeTime)
            {
                person.SetStillAlpha(alpha);
                yield return null;
            }
            // The loop ends before it has shown full strength. With a fade of 1 second and frames
            // of 0.25, it sets 0, 0.25, 0.5 and 0.75, and this line adds the 1.
            person.SetStillAlpha(1);
        }
        else if (person.emotePlayer is { } model)
        {
            yield return FadeModel(model, 1, fadeTime);
            // Set after the fade, so that a model that was hidden does not answer touches while it
            // is still coming in.
            ActiveCharacter = true;
        }
    }

    /// <summary>The model goes out of the room; a still stays.</summary>
    public static IEnumerator PlayLeaveCharacterProc(float fadeTime)
    {
        if (instance?.emotePlayer is not { } model)
            yield break;
        yield return FadeModel(model, 0, fadeTime);
        ActiveCharacter = false;
    }

    /// <summary>As one picture, so that the layers do not show through each other while they fade.</summary>
    static IEnumerator FadeModel(LayeredCharacter model, float alpha, float seconds)
    {
        EmotePlayerBase.SetDrawRenderTexture(model, true);
        var fade = EmotePlayerBase.TweenAlpha(model, alpha, seconds, 0);
        // Also ends when the model is switched off during the fade, so that the caller does not
        // wait for a tween that may no longer advance.
        yield return Wait.While(() => fade is { Enabled: true } && model.IsActive);
        EmotePlayerBase.SetDrawRenderTexture(model, false);
    }
}
