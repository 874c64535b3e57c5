namespace KITRA.SceneBirthday.EmoteChara;

using KITRA.SceneBirthday.UI;
using KITRA.SceneTouch.UI;
using VemraUtil.Emote;
using Sounds = Sound.Manager;

/// <summary>Lets the characters congratulate in turn; a tap on one calls the next, as Space and Enter do.</summary>
public sealed class CharacterManager : BehaviourBase
{
    const float FadeTime = .25f,
        StepAside = 80;
    const int TextureSize = 2048,
        Uniform = 1;
    const string StandbyMotion = "通常待機";

    public required LayeredCharacter characterPrefab;
    public required Node characterPos;
    public required Button charaButton;

    readonly SortedDictionary<int, LayeredCharacter> emotePlayers = [];
    CharaActionDataManager table = null!;
    BirthdayUI screen = null!;
    Routine? coPlayCharaActionAndWords;
    bool isCharaTap;

    /// <summary>A character that cannot be loaded is left out.</summary>
    public IEnumerator LoadCharacter(CharaActionDataManager actions)
    {
        table = actions;
        foreach (var load in table.CharaIDs.Select(id => StartRoutine(LoadStart(id))).ToList())
            yield return load;
        SetActive(emotePlayers.Values.FirstOrDefault(), true);
    }

    IEnumerator LoadStart(int id)
    {
        var player = Instantiate(characterPrefab, characterPos)!;
        yield return Emote.Loader.LoadCharacterByCollectionData(player, id);
        if (player.Data == null)
            yield return Emote.Loader.LoadCharacter(player, id, Uniform, true, true, "");
        if (player.Data == null)
        {
            player.Node.Destroy();
            yield break;
        }
        EmotePlayerBase.SetDrawRenderTexture(player, true);
        EmotePlayerBase.SetRenderTextureSize(player, TextureSize, TextureSize);
        EmotePlayerBase.SetLipSynchInfo(player, null, null);
        player.Node.Active = false;
        emotePlayers[id] = player;
    }

    public void Init(BirthdayUI birthdayUI)
    {
        screen = birthdayUI;
        screen.SetIsTouch(TakeTap);
        screen.messageBox.buttonMessageAction = OnTap;
        UIBase.SetButtonListener(charaButton, OnTap);
    }

    protected override void OnFrame()
    {
        if (Input.IsTapKeyPressed && !FocusRing.TakesTapKeys && FocusRing.IsReached(charaButton.Node))
            OnTap();
    }

    void OnTap()
    {
        SePlayer.PlaySE(SeId.Tap, false);
        isCharaTap = true;
    }

    bool TakeTap()
    {
        var wasTapped = isCharaTap;
        isCharaTap = false;
        return wasTapped;
    }

    /// <summary>Starts the congratulations, or goes on where they were paused.</summary>
    public void StartPlayCharaActionAndWords()
    {
        screen.SetIsStopDrawMessageCoroutine(false);
        coPlayCharaActionAndWords ??= StartRoutine(PlayCharaActionAndWords());
    }

    public void StopPlayCharaActionAndWords()
    {
        Sounds.StopVoice();
        Sounds.StopAllSE();
        screen.SetIsStopDrawMessageCoroutine(true);
    }

    IEnumerator PlayCharaActionAndWords()
    {
        int[] ids = [.. emotePlayers.Keys];
        for (var turn = 0; ids.Length > 0; turn = (turn + 1) % ids.Length)
        {
            yield return Wait.While(() => screen.messageBox.IsStopDrawMessageCoroutine);
            var id = ids[turn];
            PlayEmoteCharaAnim(id, table.MotionSetID(id));
            isCharaTap = false;
            yield return screen.DrawMessageProc(
                ResponseCache.MetaGetData?.GetCharacterFromId(id),
                [.. table.Words(id).Select(Adv.Message.ReplaceName)],
                GetMsgBeginEvents(id)
            );
            isCharaTap = false;
            yield return Wait.Until(TakeTap);

            StartRoutine(screen.PlayMessageBoxFadeOut());
            yield return FadeOutChara(id);
            yield return FadeInChara(emotePlayers[ids[(turn + 1) % ids.Length]]);
        }
    }

    void PlayEmoteCharaAnim(int id, string motionKey) =>
        EmotePlayerBase.PlayMotion(emotePlayers[id], MotionPathManager.GetMotionPathFromCharaID(id, motionKey));

    List<Action?> GetMsgBeginEvents(int id) =>
        [.. table.VoicePath(id).Select(voice => TouchMessageBoxUI.OnFirstPage(() => Speak(id, voice)))];

    void Speak(int id, string voice)
    {
        Sounds.PlayVoice(voice, false);
        StartRoutine(SetLipSynch(id));
    }

    IEnumerator SetLipSynch(int id)
    {
        yield return Wait.While(() => Sounds.IsLoadVoice);
        EmotePlayerBase.SetLipSynchInfo(emotePlayers[id], Sounds.CurrentVoiceSource, null);
    }

    IEnumerator FadeOutChara(int id)
    {
        var player = emotePlayers[id];
        Tween.Move(player.Node, new(-StepAside, 0), FadeTime, Curve.Names["fall"]);
        yield return EmotePlayerBase.TweenAlpha(player, 0, FadeTime, 0);
        FadeOutAfter(id);
    }

    /// <summary>Hides at once: after a wait the character might be on stage again.</summary>
    void FadeOutAfter(int id)
    {
        PlayEmoteCharaAnim(id, StandbyMotion);
        emotePlayers[id].Node.Active = false;
    }

    static IEnumerator FadeInChara(LayeredCharacter player)
    {
        player.Node.Active = true;
        Tween.Move(player.Node, new(StepAside, 0), 0);
        Tween.Move(player.Node, default, FadeTime, Curve.Names["out"]);
        EmotePlayerBase.TweenAlpha(player, 0, 0, 0);
        yield return EmotePlayerBase.TweenAlpha(player, 1, FadeTime, 0);
    }
}
