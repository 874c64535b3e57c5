namespace KITRA.SceneQuest;

using Sound;
using MapType = KITRA.Network.Response.MasterQuest.MapType;

/// <summary>Music and sound effects of the quest screens; the music ends with the scene.</summary>
public sealed class QuestSoundSystem : BehaviourBase
{
    const string BirthdayMusic = "bgm011";

    public static string GetBGMPath(string questCode, MapType mapType)
    {
        if (questCode == SceneQuest.MainQuest)
            return $"bgm008_0{(int)mapType}";
        var isBirthday = EventDataManager.GetByQuestCode(questCode)?.MasterData?.type == (int)EventType.CharacterBirthDay;
        return isBirthday ? BirthdayMusic : GetBGMPath(SceneQuest.MainQuest, MapType.NORMAL);
    }

    public static void PlayBGM(MapType mapType, string questCode) =>
        Manager.PlayBGM(GetBGMPath(questCode, mapType), BgmFadeType.FadeInOut, 0, true, "");

    public static void StopBGM(float fadeTime, bool bDestroy) => Manager.StopBGM(fadeTime, bDestroy);

    public static void PlaySE(SeId seId)
    {
        if (seId != SeId.Invalid)
            SePlayer.PlaySE(seId, false);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Manager.IsExistInstance)
            StopBGM(0, true);
    }
}
