namespace KITRA.LoginBonus.Character;

using KITRA.LoginBonus.Message;
using Bonus = KITRA.Network.Response.LoginBonus.List;

/// <summary>Who speaks on one stamp card, and in which box.</summary>
public sealed record CharacterSetting(
    DressupSetManager.DressupSetData? dressupSetData,
    CharacterManager? characterManager,
    MessageController messageController,
    bool IsCharacterValid
)
{
    public int CharacterId => dressupSetData?.CharacterID ?? -1;

    public string characterName => ResponseCache.MetaGetData?.GetCharacterFromId(CharacterId)?.title ?? "";

    public IEnumerator LoadCharacter(Bonus data)
    {
        if (!IsCharacterValid || characterManager == null || dressupSetData == null)
            yield break;
        yield return characterManager.Load(CharacterId, data.costume_id);
        yield return null;
    }

    /// <summary>Speaks the lines; a tap on the person brings the next. The last one stays in the box.</summary>
    public IEnumerator MessageProcess(Bonus.Message[] messages)
    {
        if (!IsCharacterValid || characterManager == null || messages.Length == 0)
            yield break;
        characterManager.SetTouchable(true);
        yield return messageController.PlayMessageBoxFadeIn();
        foreach (var (index, message) in messages.OrderBy(message => message.message_no).Index())
        {
            if (index > 0)
                SePlayer.PlaySE(SeId.Tap, false);
            characterManager.PlayMotion(CharacterId, message.motion_type);
            VoiceManager.PlayVoice(message.voice_code, false);
            characterManager.SetupLipSync();
            yield return messageController.PlayMessage([message.message_text]);
            // Otherwise the tap that completed this line would also go on to the next.
            yield return null;
            if (index < messages.Length - 1)
                yield return characterManager.WaitForClick();
        }
        characterManager.SetTouchable(false);
    }
}
