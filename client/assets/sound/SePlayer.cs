namespace KITRA.Util.Sound;

using Engine;
using Manager = global::Sound.Manager;

/// <summary>Plays sound effects by what they are for.</summary>
public static class SePlayer
{
    /// <summary>The interface's own sounds come with the program as common001 to common017.</summary>
    const SeId LastBuiltIn = SeId.AdvMessage;

    /// <summary>Sounds whose clip is not called like their id.</summary>
    static readonly Dictionary<SeId, string> clipNames = new()
    {
        [SeId.CurtainOpen] = "battle001",
        [SeId.CurtainClose] = "battle002",
        [SeId.StageChangeTrigger] = "battle034",
        [SeId.StagePanelChange] = "battle035",
        [SeId.BattleLose] = "battle045",
        [SeId.BattleWin] = "battle046",
        [SeId.BattleWinCyalume01] = "battle047",
        [SeId.BattleWinCyalume02] = "battle048",
        [SeId.BattleWinCyalume03] = "battle049",
        [SeId.BattleResultStar] = "battle050",
        [SeId.BattleResultReward] = "battle051",
        [SeId.BattleMovieSkill] = "battle052",
        [SeId.LoginBonusStart] = "menu003",
        [SeId.LoginBonusStamp] = "menu004",
        [SeId.GachaBookBurnup] = "menu023",
        [SeId.GachaPlanchetteStanby] = "menu024",
        [SeId.GachaSelectWordNormal] = "menu025",
        [SeId.GachaSelectWordRare] = "menu026",
        [SeId.GachaWordResult] = "menu027",
        [SeId.GachaWordResultChange] = "menu028",
        [SeId.GachaResultList] = "menu029",
        [SeId.CardCutinNormal] = "menu030",
        [SeId.CardCutinSSR] = "menu031",
        [SeId.CardCutinUR] = "menu032",
        [SeId.GachaPageForward] = "menu033",
        [SeId.PhoneCall] = "menu053",
        [SeId.PhoneDisconn] = "menu054",
        [SeId.ChatMessage] = "menu057",
        [SeId.ChatStamp] = "menu058",
        [SeId.WeekQuest_GameStart] = "weekly_quest001",
        [SeId.WeekQuest_SpellAllStart] = "weekly_quest002",
        [SeId.WeekQuest_SpellStart] = "weekly_quest003",
        [SeId.WeekQuest_SpellSuccess] = "weekly_quest004",
        [SeId.WeekQuest_SpellFailure] = "weekly_quest005",
        [SeId.WeekQuest_SpellComplete] = "weekly_quest006",
        [SeId.WeekQuest_Hurryup] = "weekly_quest007",
        [SeId.WeekQuest_TimeOver] = "weekly_quest008",
        [SeId.WeekQuest_GameFailure] = "weekly_quest009",
        [SeId.WeekQuest_GameSuccess] = "weekly_quest010",
        [SeId.WeekQuest_OpenBox] = "weekly_quest011",
    };

    public static string? SoundId(SeId id) =>
        id switch
        {
            < 0 or >= SeId.Invalid => null,
            <= LastBuiltIn => $"common{(int)id + 1:000}",
            _ => clipNames.GetValueOrDefault(id) ?? id.ToString(),
        };

    public static void PlaySE(SeId id, bool bLoop)
    {
        if (SoundId(id) is not { } sound)
            return;
        if (id <= LastBuiltIn && Assets.Has($"Se/{sound}", AssetKind.Sound))
            Manager.PlaySE(sound, AudioClip.Find($"Se/{sound}"), bLoop);
        else
            Manager.PlaySE(sound, bLoop);
    }

    public static void StopSE(SeId id)
    {
        if (SoundId(id) is { } sound)
            Manager.StopSE(sound);
    }

    public static void FadeSE(SeId id, float duration, float volume)
    {
        if (SoundId(id) is { } sound)
            Manager.FadeSE(sound, duration, volume);
    }

    public static bool IsPlaying(SeId id) => SoundId(id) is { } sound && Manager.IsPlaySe(sound);
}
