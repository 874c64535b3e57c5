namespace KITRA.Network.Response;

using KITRA.Data;

/// <summary>Where an interrupted quest part goes on.</summary>
public class PartSave : ResponseBase
{
    public string lastPlayQuestCode = "";
    public int lastPlayChapterNum,
        lastPlayModeType,
        id;
    public string code = "";
    public int battle_status;
    public Scenario[] scenario = [];
    public int suggestion_status,
        is_clear;

    public override void Cache()
    {
        PartSaveDataManager.Set(this);
        CalcLastPlayInfo();
    }

    public void CalcLastPlayInfo()
    {
        var partCode = MasterQuestDataManager.GetPartCode(id);
        lastPlayQuestCode = PartCode.Quest(partCode);
        lastPlayChapterNum = PartCode.Chapter(partCode);
        lastPlayModeType = PartCode.Mode(partCode);
    }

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
