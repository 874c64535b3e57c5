namespace KITRA.SceneBattle;

using KITRA.App;
using KITRA.Network.Response;
using static BattleSystem;

/// <summary>Decides when the rivals use their skills. Each card follows the rule of its attribute.</summary>
public sealed class BattleEnemyAI
{
    /// <summary>When a card with a full gauge uses its skill.</summary>
    public enum CardAIType
    {
        /// <summary>At once.</summary>
        quickly,

        /// <summary>In any running activation.</summary>
        together,

        /// <summary>In an activation that the player opened.</summary>
        counter,

        /// <summary>When a team-mate is ready or has joined.</summary>
        multiple,

        /// <summary>After a random delay.</summary>
        wait,

        /// <summary>After either side's turn was graded great.</summary>
        great,

        /// <summary>After a critical of either side.</summary>
        critical,
    }

    /// <summary>Seconds between two skills of one chain.</summary>
    const float waitingTimeCons = .5f;
    const float LongestDelay = 5;
    const string MainStory = "001";
    const int LastGentleChapter = 3;

    readonly float[] cardWaitTime = new float[CharacterDataStorage.Slots];

    /// <summary>Set while a card's once-a-turn rule is spent.</summary>
    readonly bool[] cardWaitflg = new bool[CharacterDataStorage.Slots];
    readonly List<int> usable = [];

    float waitTime;
    bool waitStart;
    int aiSelectModeNum;

    static ActiveSkillController Skills => ActiveSkillController.instance;

    /// <summary>Rule set 1 in the first chapters, where no rival reacts to a running activation; else 2.</summary>
    public int getAiSelectMode
    {
        get
        {
            if (aiSelectModeNum != 0)
                return aiSelectModeNum;
            var code = MasterQuestDataManager.GetPartCode(stageData.stage.id);
            aiSelectModeNum = PartCode.Quest(code) == MainStory && PartCode.Chapter(code) <= LastGentleChapter ? 1 : 2;
            return aiSelectModeNum;
        }
    }

    public void Init()
    {
        for (var slot = 0; slot < cardWaitTime.Length; slot++)
            cardWaitTime[slot] = Luck.Range(0, LongestDelay);
        Array.Fill(cardWaitflg, true);
    }

    public IEnumerator Proc()
    {
        while (true)
        {
            // The player gets to collect hearts in peace.
            if (Skills.isUseSkill || CurrentScreen is not { HeartCount: > 0 })
                Think();
            if (IsBattleFinish)
                yield break;
            yield return null;
        }
    }

    void Think()
    {
        var canChara = CanActiveSkill();
        if (canChara.Count == 0)
            waitStart = false;
        else if (!waitStart)
        {
            waitStart = UseSkill(canChara);
            waitTime = 0;
        }
        else if (Skills.isUseSkill)
        {
            waitTime += Clock.Delta;
            if (!Skills.canSkill || waitTime > waitingTimeCons)
                waitStart = false;
        }
    }

    /// <summary>The slots that could use their skill now. The list is reused by the next call.</summary>
    public List<int> CanActiveSkill()
    {
        usable.Clear();
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            if (!CanUse(slot))
                continue;
            usable.Add(slot);
            if (IsBeginningTurn)
                cardWaitflg[slot] = false;
        }
        return usable;
    }

    static bool CanUse(int slot) => Skills.RemainingRatio(slot, false) >= 1 && SkillBlockCheak(slot);

    /// <summary>True when nothing blocks the slot.</summary>
    public static bool SkillBlockCheak(int charaNo) => !IsSkillBlocked(charaNo, false);

    /// <summary>
    /// Whether the slot will still join the running activation. The countdown stands meanwhile, so a rule that holds now holds
    /// until its turn comes.
    /// </summary>
    public bool WillJoin(int slot)
    {
        if (!CanUse(slot))
            return false;
        var usableCount = 0;
        for (var other = 0; other < CharacterDataStorage.Slots; other++)
            if (CanUse(other))
                usableCount++;
        return Holds(RuleOf(slot), slot, usableCount);
    }

    /// <summary>Whether the slot would join an activation that the player opened now.</summary>
    public bool WouldAnswer(int slot) =>
        WillJoin(slot) || (CanUse(slot) && RuleOf(slot) is CardAIType.together or CardAIType.counter);

    /// <summary>Asks for the skill of the first card whose rule holds; false when none does.</summary>
    public bool UseSkill(List<int> canChara)
    {
        foreach (var slot in canChara)
        {
            var rule = RuleOf(slot);
            if (!Holds(rule, slot, canChara.Count))
                continue;
            // While the boss changes the stage, a fever begins or a lesson is due, the rival keeps the skill for later.
            if (!EnemySkill(slot))
                return false;
            if (rule == CardAIType.wait)
                cardWaitTime[slot] = Luck.Range(0, LongestDelay);
            else if (rule is CardAIType.great or CardAIType.critical)
                cardWaitflg[slot] = true;
            return true;
        }
        return false;
    }

    CardAIType RuleOf(int slot)
    {
        var isGentle = getAiSelectMode == 1;
        var attribute = (SinsType)(CharacterDataStorage.enemy.Card(slot)?.GoodSin() ?? 0);
        return attribute switch
        {
            SinsType.pride => CardAIType.great,
            SinsType.greed => isGentle ? CardAIType.critical : CardAIType.together,
            SinsType.envy => isGentle ? CardAIType.wait : CardAIType.counter,
            SinsType.wrath => CardAIType.critical,
            SinsType.lust => CardAIType.wait,
            SinsType.sloth => isGentle ? CardAIType.wait : CardAIType.multiple,
            _ => CardAIType.quickly,
        };
    }

    bool Holds(CardAIType rule, int slot, int usableCount) =>
        rule switch
        {
            CardAIType.together => Skills.isUseSkill,
            CardAIType.counter => Skills.isUseSkill && Skills.isFirstPlayer,
            CardAIType.multiple => usableCount > 1 || Skills.QueuedCount(false) > 0,
            CardAIType.wait => Skills.RemainingTime(slot, false) <= -cardWaitTime[slot],
            CardAIType.great => !cardWaitflg[slot]
                && (
                    ScoreController.player.GetGrade() == ScoreGrade.GREAT || ScoreController.enemy.GetGrade() == ScoreGrade.GREAT
                ),
            CardAIType.critical => !cardWaitflg[slot]
                && (ScoreController.player.GetCriticalNum() >= 1 || ScoreController.enemy.GetCriticalNum() >= 1),
            _ => true,
        };
}
