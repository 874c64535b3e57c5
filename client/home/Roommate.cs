namespace KITRA.SceneHome;

using System.Collections;
using Engine;
using KITRA.App;
using KITRA.Data;
using KITRA.Emote;
using KITRA.Network;
using KITRA.Voice;
using Sound;
using VemraUtil.Emote;

/// <summary>Who waits in the room: greets by the hour, and has more to say when tapped.</summary>
public sealed class Roommate : UIBase
{
    public LayeredCharacter? person;
    public Engine.Button? touch;
    public Node? bubble;
    public Text? textName,
        textLine;
    public Picture? emblem;

    static readonly string[] taps = ["tap_1", "tap_2", "tap_3", "tap_4", "idle_1", "idle_2"];
    static readonly string[] tempers = ["pride", "greed", "envy", "wrath", "lust", "gluttony", "sloth"];
    int charaId,
        tapped;

    protected override void OnCreate()
    {
        SetActive(bubble, false);
        SetButtonListener(touch, () => Say(taps[tapped++ % taps.Length]));
    }

    /// <summary>Brings the home screen's character in its costume.</summary>
    public IEnumerator Load()
    {
        charaId = Math.Max(1, DressupSetManager.HomeSettingCharaID);
        yield return Loader.LoadCharacterByCollectionData(person, charaId);
        // Without a costume of the player's the character comes as it came with the game.
        if (person is { IsInitialised: false })
            yield return Loader.LoadCharacter(person, charaId, 1, true, true, "");
    }

    public void Greet() =>
        Say(
            GameTimer.Device.GetLocalNow().Hour switch
            {
                < 5 => "midnight",
                < 11 => "morning",
                < 17 => "day",
                _ => "evening",
            }
        );

    void Say(string moment)
    {
        if (VoicePathManager.GetVoiceData($"home{charaId:000}_{moment}") is not { } line)
            return;
        SetText(textName, ResponseCache.GetMasterCharacterFromId(charaId)?.title ?? "");
        SetText(
            textLine,
            Adv.Message.ReplaceName(Adv.Message.ReplaceCallName(charaId, line.texts.GetValueOrDefault(SaveData.Language, "")))
        );
        if (emblem.Exists() && charaId <= tempers.Length)
            emblem.Sprite = Assets.Sprite("icons/temper-" + tempers[charaId - 1]);
        // Shown anew, it comes up again.
        SetActive(bubble, false);
        SetActive(bubble, true);
        StartRoutine(Speak(line));
    }

    IEnumerator Speak(VoicePathData line)
    {
        EmotePlayerBase.PlayMotion(person, MotionPathManager.GetMotionPathFromCharaID(charaId, line.setMotionID));
        Manager.PlayVoice(line.voiceID, false);
        yield return Wait.While(static () => Manager.IsLoadVoice);
        EmotePlayerBase.SetLipSynchInfo(person, Manager.CurrentVoiceSource, null);
    }

    protected override void OnDisable() => Manager.StopVoice();
}
