/*
 * Turns moments of play into named events for Platform.Reports. The public methods choose a moment
 * and an event name and hand both to Send, which counts an "Attribution" event for the moment and
 * then the event itself. Both go through Count, which drops them while reports are not ready. An
 * empty moment means that only the event is counted. Numbers travel as text, under the parameter
 * name given beside them.
 */
namespace KITRA.Util.Ad.Event;

using System.Globalization;
using KITRA.App;
using VemraUtil.Pf;

/// <summary>The moments of play that are counted. None of them can fail for its caller.</summary>
public static partial class Manager
{
    /// <summary>
    /// URPlus is the number reported for cards with IsURPlus in place of their own rarity.
    /// LastChapter is the last chapter with a moment of its own.
    /// </summary>
    const int URPlus = 6,
        LastChapter = 60;

    static readonly int[] playerMarks = [10, 20, 30, 40, 50],
        bondMarks = [2, 4, 6, 8, 10];

    /// <summary>Counts an event, and its moment for those who want to know what advertisements bring.</summary>
    static void Send(string moment, string name, params ReadOnlySpan<(string, string)> values)
    {
        Attribute(moment);
        Count(name, values);
    }

    /// <summary>
    /// Events that come before reports are ready are lost, not kept for later.
    /// </summary>
    internal static void Count(string name, params ReadOnlySpan<(string, string)> values)
    {
        if (Platform.Reports.IsReady)
            Platform.Reports.Event(name, values);
    }

    /// <summary>A deployment may have ids of its own for the moments.</summary>
    static void Attribute(string moment)
    {
        // The deployment is asked for a key such as "attribution.NewUser", with the moment's own
        // name to fall back on.
        if (moment != "")
            Count("Attribution", ("Moment", Deployment.Get($"attribution.{moment}", moment)));
    }

    /// <summary>
    /// The invariant culture keeps the reported digits and signs the same in every language
    /// setting.
    /// </summary>
    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    // ---- player

    public static void NewUser() => Send("NewUser", "newuser");

    static void Launch()
    {
        // Set before the login event, so that the event already belongs to this user.
        Platform.Reports.UserId = ZorPlugin.AuthCode;
        Send("Launch", "login");
    }

    public static void CompletedTutorial() => Send("TutorialClear", "tutorial_complete");

    public static void PlayerLevelUP(int prevLevel, int level)
    {
        // Each mark passed is reported once, even when several levels are gained together: from 18
        // to 31 sends 20 and 30, and from 20 to 21 sends nothing, as 20 was reached before.
        foreach (var mark in playerMarks)
            if (mark > prevLevel && mark <= level)
                Send($"PlayerLevelup_{mark}", "Player_Level_Achieved", ("PlayerLevel", Text(mark)));
    }

    public static void CharacterBondsLevelUP(int characterId, int prevBonds, int bonds)
    {
        // Works like the player's marks: from 3 to 6 sends 4 and 6. The moment has two digits,
        // "CharacterBondsLevelup_04", but the Bonds value is plain "4".
        foreach (var mark in bondMarks)
            if (mark > prevBonds && mark <= bonds)
                Send(
                    $"CharacterBondsLevelup_{mark:00}",
                    "Chara_Bonds_Level_Achieved",
                    ("CharacterID", Text(characterId)),
                    ("Bonds", Text(mark))
                );
    }

    public static void GetCard(int cardId)
    {
        // The id is looked up among character cards first, then memory cards. Without master data,
        // or when neither knows the id, the rarity is 0.
        var rarity =
            ResponseCache.MetaGetData is not { } master ? 0
            : master.GetCharaCard(cardId) is { } card
                ? card.IsURPlus ? URPlus
                    : card.rarity
            : master.GetMemoryCard(cardId)?.rarity ?? 0;
        // Leaves out unknown cards and rarities without a name, so the cast to Rarity below gets a
        // number within range.
        if (rarity is < (int)Rarity.N or > URPlus)
            return;
        Send(
            $"GetCard{(rarity == URPlus ? "URPlus" : (Rarity)rarity)}",
            "Get_Card",
            ("CardID", Text(cardId)),
            ("CardRarity", Text(rarity))
        );
    }

    // ---- quests

    public static void StartQuest(int questId) => Send("", "Play_Quest", ("QuestID", Text(questId)));

    public static void CompleteQuest(int questId) => Send("", "Complete_Quest", ("QuestID", Text(questId)));

    public static void StartBattle(int stageID) => Send("", "Play_Battle", ("BattleStageID", Text(stageID)));

    public static void ClearBattle(int stageId, int starAmount) =>
        Send("", "Clear_Battle", ("BattleStageID", Text(stageId)), ("StarAmount", Text(starAmount)));

    public static void ChapterClear(int type, int chapterNo, int chapterId)
    {
        // Chapters numbered below 1 are not counted at all.
        if (chapterNo < 1)
            return;
        // Each type other than Normal counts as "Hard".
        var map = type == (int)MapType.Normal ? "Normal" : "Hard";
        // Chapter 60 on the normal map gives the moment "ClearChapterNormal60"; chapter 61 gives
        // none, but Clear_Chapter is still counted.
        Send(chapterNo <= LastChapter ? $"ClearChapter{map}{chapterNo}" : "", "Clear_Chapter", ("ChapterID", Text(chapterId)));
    }

    // ---- missions and events

    static void Mission(string kind, int id) => Send($"ReceiveMission{kind}", $"Receive_Mission_{kind}", ("MissionID", Text(id)));

    /// <summary>
    /// The kind becomes part of both names: the moment "ReceiveMissionDaily" and the event
    /// "Receive_Mission_Daily".
    /// </summary>
    public static void ReceiveMission_Daily(int missionId) => Mission("Daily", missionId);

    public static void ReceiveMission_Continuation(int missionId) => Mission("Continuation", missionId);

    public static void ReceiveMission_Chara(int missionId) => Mission("Chara", missionId);

    public static void ReceiveMission_Beginenr(int missionId) => Mission("Beginner", missionId);

    public static void ReceiveMission_Event(int missionId) => Mission("Event", missionId);

    public static void ReceiveMission_Panel(int missionId) => Mission("Panel", missionId);

    /// <summary>
    /// Builds both names from the kind, as Mission does; the last argument renames the parameter
    /// for callers that hold a mission's id instead of an event's.
    /// </summary>
    static void Event(string kind, int id, string of = "EventID") =>
        Send($"ParticipationEvent{kind}", $"Participation_Event_{kind}", (of, Text(id)));

    public static void Event_OpenHunt(int eventId) => Event("Hunt", eventId);

    public static void Event_OpenGacha(int eventId) => Event("Gacha", eventId);

    public static void Event_GetBoost(int eventId) => Event("Boost", eventId);

    public static void Event_GuerrillaSale(int eventId) => Event("GuerrillaSale", eventId);

    public static void Event_LimitedTimeSale(int eventId) => Event("LimitedTimeSale", eventId);

    public static void Event_OpenDiamondUse(int missionId) => Event("DiamondUse", missionId, "MissionID");

    public static void Event_OpenDiamondCharge(int missionId) => Event("DiamondCharge", missionId, "MissionID");

    public static void Event_OpenTowerContens(int eventId) => Event("TowerContents", eventId);

    public static void Event_OpenUserBirthday(int eventId) => Event("UserBirthday", eventId);

    public static void Event_OpenCharacterBirthday(int eventId) => Event("CharaBirthday", eventId);

    // ---- gachas

    public static void TurnNormalGacha(int gachaId) =>
        Send("TurnTheGachaNormal", "Turn_the_gacha_Normal", ("GachaID", Text(gachaId)));

    public static void TurnCoinGacha(int gachaId) => Send("TurnTheGachaCoin", "Turn_the_gacha_Coin", ("GachaID", Text(gachaId)));

    public static void TurnEventGacha(int gachaId) =>
        Send("TurnTheGachaEvent", "Turn_the_gacha_Event", ("GachaID", Text(gachaId)));
}
