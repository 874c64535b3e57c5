namespace KITRA.LoginBonus.Character;

using VemraUtil.Emote;
using Sounds = Sound.Manager;

/// <summary>The person who presents a stamp card.</summary>
public sealed class CharacterManager : BehaviourBase
{
    const int TextureSize = 2048;

    public required LayeredCharacter characterPrefab;
    public required Node rectTransPos;
    public required Button buttonChara;

    LayeredCharacter? emotePlayer;
    LipSync? emoteLipSynch;
    Routine? coLipSync;

    /// <summary>An unknown costume gives the one that the player chose; a person who cannot be loaded is left out.</summary>
    public IEnumerator Load(int charaId, int costumeID)
    {
        UnloadCharacter();
        if (Instantiate(characterPrefab, rectTransPos) is not { } player)
            yield break;
        emotePlayer = player;
        yield return ResponseCache.GetMasterCollection(costumeID) is { } costume
            ? Emote.Loader.LoadCharacterByCollectionData(player, charaId, costume.collection_code, "")
            : Emote.Loader.LoadCharacterByCollectionData(player, charaId);
        if (player.Data == null)
        {
            UnloadCharacter();
            yield break;
        }
        EmotePlayerBase.SetDrawRenderTexture(player, true);
        EmotePlayerBase.SetRenderTextureSize(player, TextureSize, TextureSize);
        emoteLipSynch = EmotePlayerBase.SetLipSynchInfo(player, null, null);
        player.Node.Active = true;
        WaitMotion();
    }

    public void UnloadCharacter()
    {
        buttonChara.Node.Active = false;
        if (!emotePlayer.Exists())
            return;
        EmotePlayerBase.UnLoadEmoteCharacterData(emotePlayer);
        emotePlayer.Node.Destroy();
        emotePlayer = null;
    }

    void WaitMotion() =>
        EmotePlayerBase.PlayTimeLineByOrderType(
            emotePlayer,
            EmotePlayerBase.TimelineType.WAIT,
            EmotePlayerBase.DefaultWaitMotion
        );

    public void PlayMotion(int charaId, int motionType)
    {
        // An open hand would vanish behind the card.
        if (MotionPathManager.GetMotionPathFromServerType((MotionType)motionType, charaId) is { } motion)
            EmotePlayerBase.PlayMotion(emotePlayer, motion with { armPattern = "D" });
    }

    /// <summary>The lips follow the voice that was just started, once it is loaded.</summary>
    public void SetupLipSync()
    {
        coLipSync?.Stop();
        coLipSync = StartRoutine(FollowVoice());
    }

    IEnumerator FollowVoice()
    {
        yield return Wait.While(static () => Sounds.IsLoadVoice);
        if (emoteLipSynch.Exists())
            emoteLipSynch.Target = Sounds.CurrentVoiceSource;
    }

    /// <summary>While shown, a tap on the person does not go on to the next card.</summary>
    public void SetTouchable(bool isTouchable) => buttonChara.Node.Active = isTouchable;

    public IEnumerator WaitForClick()
    {
        var isClicked = false;
        UIBase.SetButtonListener(buttonChara, () => isClicked = true, true);
        yield return Wait.Until(() => isClicked);
    }
}
