namespace KITRA.Network.Response;

/// <summary>Where an interrupted quest part goes on.</summary>
public class PartSave : ResponseBase
{
    public int id;
    public string code = "";
    public int battle_status;
    public Scenario[] scenario = [];
    public int suggestion_status,
        is_clear;

    /// <summary>1 once this play has won the part's duel for the first time.</summary>
    public int is_first_clear;

    // Worked out from the id.
    public string lastPlayQuestCode { get; set; } = "";
    public int lastPlayChapterNum { get; set; }
    public int lastPlayModeType { get; set; }

    public class Scenario
    {
        public int id;
        public string code = "";
        public int status;
    }

    public enum BattleStatus
    {
        NONE = -1,
        BEGIN,
        IN_PROGRESS,
        END_WIN,
        END_LOSE,
    }

    public enum ScenarioAndTouchStatus
    {
        NONE = -1,
        BEGIN,
        IN_PROGRESS,
        END,
    }

    public enum PartBootStatus
    {
        NONE = -1,
        SCENARIO_1,
        BATTLE_PREPARE,
        BATTLE,
        TOUCH,
        SCENARIO_2,
    }
}
