namespace KITRA.SceneZevevida;

using global::Sound;
using KITRA.App;
using KITRA.Network.Response;
using KITRA.SceneHome.CSV;
using KITRA.SceneZevevida.UI;
using KITRA.SceneZevevida.UI.DressupMenu;
using KITRA.Voice;
using CharacterView = KITRA.SceneZevevida.Character.Character;

public sealed partial class ZevevidaSystem
{
    const float BgmFadeSeconds = .3f;

    /// <summary>Not said twice in a row.</summary>
    string lastLine = "";

    void _UpdateViews(MasterCollection.List? item)
    {
        ZevevidaUI.UpdateSelectCharacterIcons();
        DressupMenuManager.UpdateLineupItems(item);
        ZevevidaUI.SetInteractableSettingsButton(characterType != DressupSetManager.HomeSettingCharaID);
        if (movieStillType < 1)
        {
            LoadCharacter();
            LoadBackGround();
        }
        else
        {
            CharacterView.setCostumeId(costumeType);
            if (ResponseCache.GetMasterCollection(movieStillType)?.collection_type == (int)CollectionType.MovieStill)
                LoadMovieStill();
            else
                LoadStill();
        }
        PlayBgm();
        if (ResponseCache.GetMasterCharacterFromId(characterType) is { } character)
            ZevevidaUI.SetCharacterName(character.title);
    }

    void LoadCharacter() => CharacterView.LoadCharacterProc(characterType, costumeType);

    void LoadBackGround() => ZevevidaUI.CreateBackGround(backGroundType);

    void LoadStill()
    {
        ZevevidaUI.CreateBackGround(movieStillType);
        CharacterView.LoadStillProc(characterType, movieStillType);
    }

    void LoadMovieStill() => CharacterView.LoadMovieStillProc(characterType, movieStillType);

    void PlayBgm()
    {
        if (ResponseCache.GetMasterCollection(bgmType) is not { } music)
            return;
        if (Manager.CurrentBgmSource is { IsPlaying: true })
            Manager.PlayBGM(music.collection_code, BgmFadeType.CrossFade, BgmFadeSeconds, true, "");
        else
            Manager.PlayBGM(music.collection_code, BgmFadeType.CutInOut, 0, true, "");
    }

    public static void PlayCharaVoice(int voice_id) =>
        PlayCharacterAction(ResponseCache.GetMasterCollection(voice_id)?.collection_code);

    /// <param name="about">"still" for those, nothing for clothes and an invitation.</param>
    void React(HomeCsvManager.ReactionType type, string about = "")
    {
        var lines = CharacterView.LinesOn(type).FindAll(line => line.conditionBranch == about);
        if (lines.Count > 1)
            lines.RemoveAll(line => line.voiceID == lastLine);
        if (lines.Count == 0)
            return;
        lastLine = lines[Luck.Range(0, lines.Count)].voiceID;
        PlayCharacterAction(lastLine);
    }

    /// <summary>Says a line, with its motion, text and lips.</summary>
    static void PlayCharacterAction(string? voice_path)
    {
        if (VoicePathManager.GetVoiceData(voice_path) is not { } line)
            return;
        CharacterView.SetMotion(line.setMotionID);
        Manager.PlayVoice(line.voiceID, false);
        var text = line.texts.GetValueOrDefault(SaveData.Language) ?? line.texts.GetValueOrDefault(Language.Fallback.Id, "");
        ZevevidaUI.PlayMessages([Adv.Message.ReplaceName(Adv.Message.ReplaceCallName(CharacterType, text))]);
        CharacterView.SetLipSynch();
    }
}
