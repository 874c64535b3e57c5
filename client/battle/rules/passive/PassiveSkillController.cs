namespace KITRA.SceneBattle;

using static KITRA.Data.CardDataManager;
using BuffSendData = UI.BattlePassiveSkillUI.BuffSendData;

/// <summary>
/// The passive skills of both teams. A skill waits for its trigger, rolls its chance, picks its targets and stays in
/// force until its end rule holds. The other rules only ask for summed influences.
/// </summary>
/// <remarks>
/// A new trigger is a name in <see cref="PassiveSkillTrigger"/>, its line in <see cref="RuleOf"/>, and a word with its number under
/// "when" in content/tables/design/skills.json, where the skill itself gets its row and its text. What no trigger has asked before
/// goes into <see cref="TriggerContext"/>. "While something holds" needs no end rule: see the notes in skills.json.
/// <para>
/// A new end rule is a name in <see cref="PassiveSkillEndType"/>, its line in <see cref="HasEnded"/>, and a word under "until". If it
/// counts from the start of the effect, <see cref="SetValidSkillData"/> notes that start and <see cref="IsOldStrength"/> compares
/// what is left.
/// </para>
/// </remarks>
public sealed partial class PassiveSkillController : BehaviourBase
{
    /// <summary>Which of a card's passive skills is meant.</summary>
    public enum TieType
    {
        chara,
        memory,

        /// <summary>The one that comes with the card's active skill.</summary>
        activeSkill,
    }

    /// <summary>The slot number of a whole side.</summary>
    public const int WholeTeam = -1;

    static readonly bool[] bothSides = [true, false];
    static PassiveSkillController? _instance;

    /// <summary>One entry for each skill that can still fire.</summary>
    internal readonly List<SkillData> WaitingSkills = [];

    /// <summary>One entry for each effect and target, in the order of admission.</summary>
    internal readonly List<SkillData> ValidSkills = [];

    Func<float>? getTimeFunc;
    Func<int>? getTurnFunc;
    Action<SkillBuffIconData>? buffAct;
    Action<BuffSendData, bool>? passvieIconAct;

    /// <summary>In the lesson on memory cards their skills never fail.</summary>
    bool isMemoryForced;
    int skillNo;

    public static PassiveSkillController instance
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            _instance = BattleRoot.Create<PassiveSkillController>();
            _instance.Init();
            return _instance;
        }
    }

    /// <summary>The checks at the start of a turn are running.</summary>
    public bool isTurnStarting { get; set; }

    /// <summary>Shows a state on a dancer: side, slot, effect.</summary>
    public Action<bool, int, PassiveSkillType>? stateAction { get; set; }

    /// <summary>The numbers of the cancels whose icons may now break.</summary>
    public List<int> canViewIconNo { get; } = [];

    /// <summary>Seconds left on the countdown.</summary>
    float Now => getTimeFunc?.Invoke() ?? 0;
    int Turn => getTurnFunc?.Invoke() ?? 0;

    public void SetTimeFunc(Func<float> func) => getTimeFunc = func;

    public void SetTurnFunc(Func<int> func) => getTurnFunc = func;

    /// <param name="buffIconAct">Shows the icon of an effect on its target.</param>
    /// <param name="passiceIconAction">Announces a firing on its owner's side.</param>
    public void SetIconCreateAct(Action<SkillBuffIconData>? buffIconAct, Action<BuffSendData, bool>? passiceIconAction)
    {
        buffAct = buffIconAct;
        passvieIconAct = passiceIconAction;
    }

    void Init()
    {
        StartRoutine(Proc());
        var stageId = BattleSystem.stageData.stage.id;
        isMemoryForced =
            stageId == MasterQuestDataManager.GetPartID_Tutorial23_20()
            && QuestClearDataManager.GetNowModeClearInfo(stageId) is { is_clear: not 1 };
    }

    IEnumerator Proc()
    {
        SetWaitData(true);
        SetWaitData(false);
        PremiseCheak();
        while (WaitingSkills.Count > 0 || ValidSkills.Count > 0)
        {
            TimeCheak();
            if (BattleSystem.IsInBattle)
                TimingCheckTime();
            yield return null;
        }
    }

    void SetWaitData(bool isPlayer)
    {
        foreach (var (slot, tie) in SkillPlaces(isPlayer))
        {
            var entry = SkillData.Of(slot, isPlayer, tie);
            if (entry.skill?.passiveSkill == null || !Enum.IsDefined(entry.Trigger) || !Enum.IsDefined(entry.End))
                continue;
            entry.SkillNo = skillNo++;
            WaitingSkills.Add(entry);
        }
    }

    /// <summary>Every place of a side that may hold a passive skill, in the order in which they are checked.</summary>
    static IEnumerable<(int Slot, TieType Tie)> SkillPlaces(bool isPlayer)
    {
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            yield return (slot, TieType.chara);
            yield return (slot, TieType.activeSkill);
        }
        for (var slot = 0; slot < CharacterDataStorage.instance(isPlayer).teamData.memory?.Length; slot++)
            yield return (slot, TieType.memory);
    }

    void PremiseCheak()
    {
        for (var i = 0; i < WaitingSkills.Count; i++)
        {
            var entry = WaitingSkills[i];
            entry.PremiseCheak();
            WaitingSkills[i] = entry;
        }
    }
}
