namespace KITRA.Gacha;

using Sounds = global::Sound.Manager;

/// <summary>Chooses and plays what a person says when their card arrives.</summary>
public static class VoiceManager
{
    /// <summary>In the order of the voice files' numbers.</summary>
    public enum GachaVoiceId
    {
        CHARA_COMMON,
        CHARA_SR,
        CHARA_SSR,
        MEMORY_COMMON,
        MEMORY_SR,
        MEMORY_SSR,
    }

    const int FirstLine = 8;

    public static string FileOf(int charaId, GachaVoiceId voiceId) =>
        (voiceId, (CharacterNo)charaId) switch
        {
            (GachaVoiceId.CHARA_COMMON, CharacterNo.Tavrin) => "vo001_menu014",
            (GachaVoiceId.CHARA_COMMON, CharacterNo.Keddo) => "vo002_meeting002",
            (GachaVoiceId.CHARA_COMMON, CharacterNo.Quorrin) => "vo005_menu014",
            (GachaVoiceId.CHARA_COMMON, CharacterNo.Grum) => "vo006_menu014",
            (GachaVoiceId.MEMORY_COMMON, CharacterNo.Hesker) => "vo008_menu010",
            _ => $"vo{charaId:D3}_menu{FirstLine + (int)voiceId:D3}",
        };

    public static void PlayVoice(int charaId, GachaVoiceId voiceId, bool isOverlap) =>
        PlayVoice(FileOf(charaId, voiceId), isOverlap);

    /// <summary>Stops the voice that is playing. One played with isOverlap cannot be stopped later.</summary>
    public static void PlayVoice(string fileName, bool isOverlap)
    {
        if (isPlayVoice())
            Sounds.StopVoice();
        Sounds.PlayVoice(fileName, isOverlap);
    }

    public static bool isPlayVoice() => Sounds.isPlayVoice();
}
