/*
 * Lets the character answer what happens at home with words, a voice and a motion. Most triggers
 * pass through TryReact, which asks whether somebody is shown and, if wished, whether a line is
 * still running; the greeting on arrival goes straight to React. React looks up a fitting row and
 * hands it to the player for a moving still or to the one for the other forms, and both end in
 * Say. The id of the line said is kept, so that the next draw can avoid it.
 */
namespace KITRA.SceneHome.Character;

using KITRA.SceneHome.CSV;
using KITRA.SceneHome.UI;
using KITRA.SplashScreen;
using KITRA.Voice;
using VemraUtil.Emote;
using Reaction = KITRA.SceneHome.CSV.HomeCsvManager.ReactionType;

public sealed partial class CharacterManager
{
    /// <summary>
    /// The first is set by moving stills only. The second names the voice whose asset is unloaded
    /// once a different one follows.
    /// </summary>
    string? lastMovieStillReactionType,
        lastVoiceId;
    /// <summary>
    /// Holds a row's Identity, not always a plain voice id: for a moving still the row number
    /// stands in front.
    /// </summary>
    string playedMessageID = "";

    /// <summary>
    /// A return with the character comes before the first arrival, so the login greeting is not
    /// used when both are true.
    /// </summary>
    public static void PlayStartAnimation(bool isReturnChara) =>
        instance?.React(
            isReturnChara ? Reaction.ReturnedAndChara
            : SceneHome.IsFirstArrival ? Reaction.Login
            : Reaction.Returned
        );

    /// <summary>
    /// With true, a line that is still running is left alone and this one is dropped; with false,
    /// the new line cuts it off. The same holds for the triggers below.
    /// </summary>
    public static void PlayLeaveOperateAnimation(bool check_playing_reaction) =>
        TryReact(Reaction.Placed, check_playing_reaction);

    public static void PlayTouchedCharaAnimation(bool check_playing_reaction) =>
        TryReact(Reaction.TapChara, check_playing_reaction);

    public static void PlayUninstallAppAnimation(bool check_playing_reaction) =>
        TryReact(Reaction.DeleteApp, check_playing_reaction);

    public static void PlayReinstallAppAnimation(bool check_playing_reaction) =>
        TryReact(Reaction.ReinstallApp, check_playing_reaction);

    public static void PlayExecuteAppReaction(bool check_playing_reaction) => TryReact(Reaction.ExeApp, check_playing_reaction);

    public static bool IsPlayingReaction() => instance != null && (Sound.Manager.isPlayVoice() || HomeUI.IsPlayMessaging);

    /// <summary>Whether an uninstall line is being said; a moving still may have none.</summary>
    public static bool IsPlayUninstallAppAnimation() =>
        instance != null
        && (!instance.isMovieStill || instance.lastMovieStillReactionType == HomeCsvManager.GetReactionKey(Reaction.DeleteApp));

    /// <summary>
    /// Each form counts as shown in its own way: the background still by its flag, the model once
    /// it is visible, the moving still once it is fully loaded.
    /// </summary>
    public bool IsPlayReaction(bool check_playing_reaction) =>
        (isStill || isActiveCharacter || preStillCardCode != null) && !(check_playing_reaction && IsPlayingReaction());

    static void TryReact(Reaction reaction, bool checkPlaying)
    {
        if (instance != null && instance.IsPlayReaction(checkPlaying))
            instance.React(reaction);
    }

    void React(Reaction reaction)
    {
        // Stay silent while an event's page or a call hides the room.
        if (!HomeUI.CanShowMessage || SceneQuest.UI.Event.EventTopModalSetting.IsOpenEventTopModal || HomeSystem.IsPlayPhoneNow)
            return;
        // The same key finds the rows in the table and names the occasion in the list of last
        // lines.
        var key = HomeCsvManager.GetReactionKey(reaction);
        // The app covers home at once, so the words stand on its opening picture.
        Action<string> show = reaction == Reaction.ExeApp ? text => SplashScreenManager.Say(characterId, text) : ShowInBubble;
        // A moving still draws on its own table alone; if no row fits there, nothing is said.
        if (isMovieStill)
            PlayMovieStillMessage(SearchMovieStillReactionData(key), key, show);
        else
            PlayMessage(SearchReactionData(key), show);
    }

    void PlayMessage(string messageID, Action<string> show)
    {
        if (messageID == "" || VoicePathManager.GetVoiceData(messageID) is not { } line)
            return;
        // A background still has no model to move. A speaker id that is no number costs only the
        // motion; the words and the voice still follow.
        if (!isStill && int.TryParse(line.charaID, out var speaker))
            EmotePlayerBase.PlayMotion(emotePlayer, MotionPathManager.GetMotionPathFromCharaID(speaker, line.setMotionID));
        Say(line.texts, line.voiceID, show);
        playedMessageID = messageID;
        StartRoutine(SetLipSync());
    }

    /// <summary>
    /// Starts no motion and no lip sync, because StillLip watches the voice by itself.
    /// </summary>
    void PlayMovieStillMessage(MovieStillConditionData? message, string reactionType, Action<string> show)
    {
        if (message == null)
            return;
        lastMovieStillReactionType = reactionType;
        Say(message.texts, message.voiceID, show);
        playedMessageID = message.Identity;
    }

    /// <summary>Nobody keeps laughing or holding out a hand until their next line.</summary>
    public static void StandAtEase() =>
        EmotePlayerBase.PlayMotion(
            instance?.emotePlayer,
            MotionPathManager.GetMotionPathFromServerType(MotionType.Nomal, CharacterId)
        );

    static void ShowInBubble(string text)
    {
        HomeUI.ResetMessages();
        HomeUI.SetMessageBoxText([text]);
        HomeUI.DrawMessage(true, null, null);
    }

    void Say(Dictionary<LanguageId, string> texts, string voiceId, Action<string> show)
    {
        // Falls back to the common language if the player's has no entry, and to an empty text if
        // that is missing too.
        var text = texts.GetValueOrDefault(SaveData.Language) ?? texts.GetValueOrDefault(Language.Fallback.Id, "");
        show(KITRA.Adv.Message.ReplaceName(KITRA.Adv.Message.ReplaceCallName(characterId, text)));

        // The old voice has to be silent before its asset is unloaded. If the same voice comes
        // again, its asset is kept, as it is needed right away.
        Sound.Manager.StopVoice();
        if (!string.IsNullOrEmpty(lastVoiceId) && lastVoiceId != voiceId)
            AssetBundles.Manager.UnloadAsset(KITRA.AssetBundle.Utility.GetVoiceAssetBundleName(lastVoiceId), false);
        Sound.Manager.PlayVoice(voiceId, false);
        lastVoiceId = voiceId;
        HomeSystem.ResetLeavePlayTime();
    }

    IEnumerator SetLipSync()
    {
        if (!emoteLipsynch.Exists())
            yield break;
        // The source to follow is there only once the voice has loaded, so asking for it straight
        // after Say would be too early.
        yield return Wait.While(static () => Sound.Manager.IsLoadVoice);
        if (Sound.Manager.CurrentVoiceSource is { } voice)
            EmotePlayerBase.SetLipSynchInfo(emotePlayer, voice, null);
    }
}
