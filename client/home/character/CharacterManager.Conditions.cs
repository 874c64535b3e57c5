/*
 * Chooses the line that fits an occasion from the rows loaded for the current character or moving
 * still. Pick keeps the rows whose condition and bond hold, drops recently said ones while enough
 * remain, and lets Draw take one at random. The choice is recorded at once, in the list of last
 * lines and for some lines in the save data, so a search should be made only for a line that is
 * about to be said. The time and birthday checks work in the player's local time.
 */
namespace KITRA.SceneHome.Character;

using KITRA.App;
using KITRA.Phone;
using KITRA.PlayParameter;
using KITRA.SceneCardStory.Data;
using KITRA.SceneHome.CSV;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.SceneMission;
using KITRA.SceneTouch.ReAction;
using KITRA.Util.Still;

// Which line fits the moment.
public sealed partial class CharacterManager
{
    public enum PlayTimeType
    {
        Generic,
        Morning,
        Evening,
        Night,
        MidNight,
        Invalid,
    }

    public enum BirthDayType
    {
        Character,
        User,
        Invalid,
    }

    /// <summary>
    /// Begin hours are included and end hours are not, so the four spans cover 0 to 23 without a
    /// gap or an overlap: hour 12 is evening, no longer morning, and hour 0 is midnight. A changed
    /// end needs the same change in the begin that follows it.
    /// </summary>
    public const int BeginMorningHour = 5,
        EndMorningHour = 12,
        BeginEveningHour = 12,
        EndEveningHour = 18,
        BeginNightHour = 18,
        EndNightHour = 24,
        BeginMidNightHour = 0,
        EndMidNightHour = 5;

    /// <summary>With less free currency than this, the character suggests a job.</summary>
    public const int InductionJobsVozedCount = 400;

    /// <summary>With fewer lines to choose from, the last one may come again.</summary>
    const int FewestWithoutRepeat = 3;

    const string FirstVictory = "first_victory";

    /// <summary>So many others come before a line is said again on the same occasion, if there are as many.</summary>
    const int LinesBetween = 8;

    /// <summary>The last lines of each occasion, latest first: a word on opening an app must not bring the same greeting back.</summary>
    static readonly List<(string Occasion, string Line)> lastLines = [];

    /// <summary>
    /// Replaced as a whole when a character's table has loaded, so it must not be kept elsewhere
    /// across a change of character.
    /// </summary>
    Dictionary<string, List<ConditionData>> linesOfKey = [];
    Dictionary<string, List<MovieStillConditionData>> stillLinesOfKey = [];

    /// <summary>
    /// An empty string means that no row fits, and PlayMessage then stays silent.
    /// </summary>
    public string SearchReactionData(string key) => Pick(key, linesOfKey.GetValueOrDefault(key))?.voiceID ?? "";

    /// <summary>
    /// Hands back the whole row, not just its voice, because the words are in the row itself.
    /// </summary>
    public MovieStillConditionData? SearchMovieStillReactionData(string key) => Pick(key, stillLinesOfKey.GetValueOrDefault(key));

    T? Pick<T>(string key, List<T>? rows)
        where T : ConditionData
    {
        // FindAll makes a new list, so the removals below leave the loaded table whole.
        var fitting = rows?.FindAll(IsClearedCondition) ?? [];
        // Goes from the latest line to the oldest, whatever the occasion, so when rows run short
        // the oldest lines are the first allowed back. With A, B, C and D fitting and D, C, B said
        // last, D and C go; two rows are left, so B stays and the draw is between A and B.
        foreach (var last in lastLines)
            RemoveRepeat(fitting, last.Line);
        // The list of last lines lives only as long as the program, so the greeting is also kept
        // in the save data and is not repeated at the next start.
        var isGreeting = key == HomeCsvManager.GetReactionKey(HomeCsvManager.ReactionType.Login);
        if (isGreeting)
            RemoveRepeat(fitting, SaveData.Instance.userData.LastGreeting);
        var line = Draw(fitting, ref playedMessageID);
        if (isGreeting && line != null)
        {
            SaveData.Instance.userData.LastGreeting = line.Identity;
            SaveData.Instance.SaveSoon();
        }
        // Clearing the flag makes the condition fail from now on, so the news is told once and not
        // at each reaction.
        if (line?.conditionBranch == FirstVictory)
        {
            SaveData.Instance.userData.IsFirstVictoryNews = false;
            SaveData.Instance.SaveSoon();
        }
        if (line != null)
        {
            // Taking the old entry out first keeps a line only once per occasion and moves it to
            // the front.
            lastLines.Remove((key, line.Identity));
            lastLines.Insert(0, (key, line.Identity));
            // Counts this occasion alone. When a ninth line joins, the last entry found is the
            // oldest, since new ones go in at the front.
            if (lastLines.FindAll(last => last.Occasion == key) is { Count: > LinesBetween } said)
                lastLines.Remove(said[^1]);
        }
        return line;
    }

    /// <summary>
    /// Says whether a row was really taken out. Three rows can shrink to two but never to fewer, so
    /// this cannot empty the choice.
    /// </summary>
    static bool RemoveRepeat<T>(List<T> rows, string last)
        where T : ConditionData =>
        rows.Count >= FewestWithoutRepeat && rows.Find(row => row.Identity == last) is { } repeat && rows.Remove(repeat);

    /// <summary>Draws one of the rows: not the one said last, and one on a birthday or the first victory before all others.</summary>
    internal static T? Draw<T>(List<T> rows, ref string lastSaid)
        where T : ConditionData
    {
        // The mark is used up once it has barred its line; PlayMessage or PlayMovieStillMessage
        // sets it anew when a line is said.
        if (RemoveRepeat(rows, lastSaid))
            lastSaid = "";
        // Conditions are not tested here, so the caller must pass only rows that fit. If one of
        // ten is a birthday row, the draw is from that one alone.
        var special = rows.FindAll(row => row.conditionBranch is "birthday_chara" or "birthday_player" or FirstVictory);
        var pool = special.Count > 0 ? special : rows;
        return pool.Count == 0 ? null : pool[Luck.Range(0, pool.Count)];
    }

    /// <summary>
    /// A bond number below 1 asks for nothing, which is also what an empty cell becomes. With a
    /// number of 3, an unknown character fails, since comparing null with a number gives false.
    /// </summary>
    public bool IsClearedCondition(ConditionData condition) =>
        Holds(condition.conditionBranch)
        && (
            condition.relationJudgeNumber < 1
            || KITRA.Data.CharacterManager.GetById(characterId)?.Ll >= condition.relationJudgeNumber
        );

    /// <summary>
    /// A keyword without a case here counts as fulfilled, even an empty or misspelled one. A new
    /// condition therefore needs its own case, or its rows would fit at any time.
    /// </summary>
    bool Holds(string keyword) =>
        keyword switch
        {
            "time_morning" => IsPlayTimeNow(PlayTimeType.Morning),
            "time_daytime" => IsPlayTimeNow(PlayTimeType.Evening),
            "time_night" => IsPlayTimeNow(PlayTimeType.Night),
            "time_midnight" => IsPlayTimeNow(PlayTimeType.MidNight),
            "birthday_chara" => IsTodayBirthDay(BirthDayType.Character),
            "birthday_player" => IsTodayBirthDay(BirthDayType.User),
            FirstVictory => SaveData.Instance.userData.IsFirstVictoryNews,
            "induction_present" => PresentDataManager.GetsByUnGetPresent().Count > 0,
            "induction_event" => IsEventOnOffer(),
            "induction_sns" => ChatMenuUI.UnreadCount > 0,
            "induction_phone" => HasSomebodyElseCalled(),
            "induction_mission" => MissionApiManager.HasClaimableMission(),
            "induction_cardstory" => CardStoryData.IsBadge(),
            "induction_parttime" => ItemDataManager.TotalCountByItemType(ItemType.Virtual) < InductionJobsVozedCount,
            "vip_user" => UserManager.IsVipUser(),
            "exe_app_generic" => AppMenuManager.ExeAppType != 0,
            "exe_app_event" => AppMenuManager.ExeAppType == HomeIcon.Event,
            "exe_app_gacha" => AppMenuManager.ExeAppType == HomeIcon.Gacha,
            "exe_app_parttime" => AppMenuManager.ExeAppType == HomeIcon.Jobs,
            "exe_app_quest" => AppMenuManager.ExeAppType == HomeIcon.Quest,
            "chara_gleefilly" => SceneHome.Visited != 0 && PlayParameter.SkinshipResult == ReActionSystem.InputTableType.VERYGOOD,
            "movie_still_animation_loop" => nowMovieStillAnim == StillUtil.AnimationKind.Wait,
            "movie_still_animation_a" => nowMovieStillAnim == StillUtil.AnimationKind.A,
            "movie_still_animation_b" => nowMovieStillAnim == StillUtil.AnimationKind.B,
            // Among them "time_generic", "induction_gacha", "induction_quest", "induction_card" and "induction_shop".
            _ => true,
        };

    /// <summary>Nobody tells of their own call as if a stranger had rung.</summary>
    bool HasSomebodyElseCalled() =>
        PhoneDataManager.Phone?.history_list is { } calls
        && calls.Any(call =>
            call.status == (int)CallStatus.New
            && ResponseCache.MetaGetData?.GetPhoneByCollectionId(call.id)?.character_id != characterId
        );

    /// <summary>
    /// An open event is not enough: one of the active icons must carry the same event id.
    /// </summary>
    static bool IsEventOnOffer() =>
        EventDataManager.GetNowOpenEvents(false) is { } open
        && AppMenuManager.GetActiveEventIcons(false).Exists(icon => open.Any(running => running.EventId == icon.EventID));

    public static bool IsPlayTimeNow(PlayTimeType type) => IsPlayTime(type, GameTimer.Now.ToLocalTime().Hour);

    /// <summary>
    /// Takes the hour as an argument, so the bounds can be checked without the clock. Invalid
    /// matches no hour.
    /// </summary>
    internal static bool IsPlayTime(PlayTimeType type, int hour) =>
        type switch
        {
            PlayTimeType.Generic => true,
            PlayTimeType.Morning => hour is >= BeginMorningHour and < EndMorningHour,
            PlayTimeType.Evening => hour is >= BeginEveningHour and < EndEveningHour,
            PlayTimeType.Night => hour is >= BeginNightHour and < EndNightHour,
            PlayTimeType.MidNight => hour is >= BeginMidNightHour and < EndMidNightHour,
            _ => false,
        };

    /// <summary>
    /// Compares month and day only. For the player, an open birthday event is enough by itself,
    /// whatever the date.
    /// </summary>
    public bool IsTodayBirthDay(BirthDayType type)
    {
        var today = GameTimer.Now.ToLocalTime();
        return type switch
        {
            BirthDayType.Character => ResponseCache.GetMasterCharacterFromNo(characterId) is { } row
                && row.birth_month == today.Month
                && row.birth_day == today.Day,
            // For a birthday on 29 February the player's party may be on 1 March.
            BirthDayType.User => UserBirthdayEventDataManager.IsOpenUserBirthdayEvent
                || UserManager.GetCurrentUser() is { } user
                    && user.birth_day_month == today.Month
                    && user.birth_day_date == today.Day,
            _ => false,
        };
    }
}
