namespace KITRA.SceneBattle;

using static BattleSoundSystem;
using static BattleSystem;
using static PassiveSkillController;
using DanceType = Character.CharacterControl.DanceType;

/// <summary>One side's score: computes each turn's points, holds them while the screen shows them, then adds them.</summary>
public sealed class ScoreController : BehaviourBase
{
    /// <summary>The share of a dancer's status that a critical adds.</summary>
    public const float criticalBonus = .4f;

    /// <summary>The lead, in percent of the first line, from which a side is in the groove.</summary>
    public const float GrooveThreshold = 50;

    /// <summary>The pattern of a full wave of hearts; 1 to 4 are so many scattered ones.</summary>
    internal const int DenseHearts = 5;
    const int NoHearts = -10;

    static ScoreController? _player;
    static ScoreController? _enemy;

    /// <summary>This turn's dances by slot.</summary>
    readonly DanceType[] danceTypes = new DanceType[CharacterDataStorage.Slots];
    readonly int[] rateChange = new int[CharacterDataStorage.Slots];

    Action<bool, int, ScoreGrade>? scoreUIUpdate;
    Action<bool, int>? scoreGaugeUIUpdate;
    Func<int, int, bool>? heartFunc;
    ScoreGrade grade;
    int addScore;
    bool scoreEnd;

    /// <summary>The turn has its grade but is not scored yet.</summary>
    bool isNotUpdata;

    public static ScoreController player => _player.Exists() ? _player : _player = Create(true);
    public static ScoreController enemy => _enemy.Exists() ? _enemy : _enemy = Create(false);

    public static ScoreController Of(bool isPlayer) => isPlayer ? player : enemy;

    public bool isPlayer { get; private set; }
    public int totalScore { get; private set; }
    public float maxScore { get; set; }
    public float firstThreshold { get; set; }
    public Action? OnScoreMaxAction { get; set; }

    /// <summary>A turn's score is on the screen and not in the total yet.</summary>
    public bool isWait { get; private set; }

    /// <summary>A lost exchange is being taken from this side, so its protection icon lights up.</summary>
    public bool isUseProtection { get; set; }

    public int thisScoreIncludWait => isWait ? totalScore + addScore : totalScore;
    public bool IsWinThresholdOver => firstThreshold <= totalScore;
    public bool IsGrooveRatioOver => Percent(totalScore - Of(!isPlayer).totalScore, false) >= GrooveThreshold;

    static ScoreController Create(bool isPlayer)
    {
        var score = BattleRoot.Create<ScoreController>();
        score.isPlayer = isPlayer;
        return score;
    }

    public int GetScore() => totalScore;

    public int GetScoreIncludWait() => thisScoreIncludWait;

    /// <summary>The total in percent of the full gauge, or of its first line.</summary>
    public int GetScoreRatio(bool isMax) => Percent(totalScore, isMax);

    public int GetScoreRatioIncludWait(bool isMax) => Percent(thisScoreIncludWait, isMax);

    int Percent(int score, bool isMax) => (int)(score / (isMax ? maxScore : firstThreshold) * 100);

    public bool IsMaxAddScore(int score) => maxScore <= score + totalScore;

    /// <summary><see cref="ScoreGrade.NONE"/> until the turn is scored.</summary>
    public ScoreGrade GetGrade() => isNotUpdata ? ScoreGrade.NONE : grade;

    /// <summary>-1 until the turn is scored.</summary>
    public int GetCriticalNum()
    {
        if (isNotUpdata)
            return -1;
        var count = 0;
        foreach (var dance in danceTypes)
            if (dance == DanceType.Critical)
                count++;
        return count;
    }

    /// <param name="action">Shows a turn's score, then adds it with <see cref="AddScoreProc"/>.</param>
    /// <param name="onlyGaugeAction">Moves the gauge to a total.</param>
    /// <param name="heartFunc">Offers points and a pattern to the hearts; true when they take them.</param>
    public void SetUIUpdate(
        Action<bool, int, ScoreGrade>? action,
        Action<bool, int>? onlyGaugeAction,
        Func<int, int, bool>? heartFunc
    )
    {
        scoreUIUpdate = action;
        scoreGaugeUIUpdate = onlyGaugeAction;
        this.heartFunc = heartFunc;
    }

    public void SetGrade(ScoreGrade scoreGrade)
    {
        grade = scoreGrade;
        isNotUpdata = true;
    }

    /// <summary>The enemy's left and right are stored crosswise.</summary>
    public void SetCritical(DanceType left, DanceType center, DanceType right)
    {
        danceTypes[0] = center;
        danceTypes[1] = isPlayer ? left : right;
        danceTypes[2] = isPlayer ? right : left;
    }

    /// <summary>No further turn is scored.</summary>
    public void ScoreEnd() => scoreEnd = true;

    public void SetScoreForCut() => totalScore = (int)maxScore;

    /// <summary>Scores the turn. Call it once per turn.</summary>
    public void UpdateScore()
    {
        if (scoreEnd)
            return;
        var team = CharacterDataStorage.instance(isPlayer);
        var passives = PassiveSkillController.instance;
        if (team.IsAllParalysed())
            grade = ScoreGrade.MISS;
        for (var slot = 0; slot < danceTypes.Length; slot++)
            rateChange[slot] = danceTypes[slot] == DanceType.Bad ? passives.OfSlot(SkillInfluence.confusion, isPlayer, slot) : 0;
        var status = team.GetTeamStatus(rateChange);
        passives.TimingCheckStatus(grade, danceTypes[0], danceTypes[1], danceTypes[2], isPlayer);

        var score = ScoreGradeAndCheer(status);
        var criticals = 0;
        for (var slot = 0; slot < danceTypes.Length; slot++)
        {
            if (danceTypes[slot] != DanceType.Critical)
                continue;
            var share = passives.OfSlot(SkillInfluence.criticalBonus, isPlayer, slot) / 100f + criticalBonus;
            score += share * team.GetCharaStatus(slot, false);
            if (team.Card(slot) != null)
                criticals++;
        }

        var pattern = HeartPattern(criticals);
        var extra = (int)score - status;
        if (isPlayer && heartFunc?.Invoke(extra, pattern) == true && pattern >= 1)
            score -= extra;

        addScore = (int)score;
        isWait = true;
        isNotUpdata = false;
        if (IsMaxAddScore(addScore))
            OnScoreMaxAction?.Invoke();
        scoreUIUpdate?.Invoke(isPlayer, addScore, grade);
    }

    /// <summary>The status times the grade's factor; plays the grade's voice and sound.</summary>
    float ScoreGradeAndCheer(int status)
    {
        if (grade is < ScoreGrade.MISS or > ScoreGrade.EXCELLENT)
            return status;
        var (factor, voice, sound) = grade switch
        {
            ScoreGrade.MISS => (0f, BattleVoiceId.battle002, SeId.BattleTurnBad),
            ScoreGrade.BAD => (.75f, BattleVoiceId.battle002, SeId.BattleTurnBad),
            ScoreGrade.NICE => (1f, BattleVoiceId.battle003, SeId.BattleTurnNice),
            ScoreGrade.GREAT => (1.5f, BattleVoiceId.battle004, SeId.BattleTurnGreat),
            _ => (2f, BattleVoiceId.battle005, SeId.BattleTurnExcellent),
        };
        PlayVoice(voice, CharacterDataStorage.instance(isPlayer).GetRandCharaId(), -1, true);
        PlaySE(sound, false);
        var bonus = PassiveSkillController.instance.GetSkillInfluence(
            SkillInfluence.statusBonus,
            isPlayer,
            (int)grade,
            -1,
            false
        );
        return (bonus / 100f + factor) * status;
    }

    int HeartPattern(int criticals) =>
        (grade, criticals) switch
        {
            (ScoreGrade.NICE, 2) => 1,
            (ScoreGrade.NICE, 3) or (ScoreGrade.EXCELLENT, _) => DenseHearts,
            (ScoreGrade.GREAT, _) => criticals + 2,
            _ => NoHearts,
        };

    /// <summary>Changes the total at once, as skills and hearts do.</summary>
    public void ScoreVariation(int AddScore) => AddScoreProc(true, AddScore);

    /// <summary>Adds <paramref name="score"/> when <paramref name="isSet"/>, else the waiting turn score.</summary>
    public void AddScoreProc(bool isSet, int score)
    {
        PassiveSkillController.instance.ScoreChange(isPlayer);
        if (!isSet)
        {
            score = addScore;
            isWait = false;
        }
        totalScore = Math.Max(0, totalScore + score);
        scoreGaugeUIUpdate?.Invoke(isPlayer, totalScore);
        if (maxScore <= totalScore)
            OnScoreMaxAction?.Invoke();
        PassiveSkillController.instance.TimingCheck();
    }
}
