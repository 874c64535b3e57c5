namespace KITRA.SceneBattle;

using KITRA.Network.Response;
using static BattleSoundSystem;
using static KITRA.Data.CardDataManager;
using static PassiveSkillController;

/// <summary>
/// The active skills of both sides. Gauges charge with battle time; the first use opens an activation, which further
/// skills may join for a moment; then the two sides' sums are set against each other.
/// </summary>
public sealed partial class ActiveSkillController : BehaviourBase
{
    /// <summary>Seconds for which the chain window stays open after a use.</summary>
    const float ChainWindow = 1;

    /// <summary>The player gets this much longer to answer a rival.</summary>
    const float EnemyExtraWindow = .7f;
    const float NeverReady = 10;

    /// <summary>A skill that is kept longer than to these last seconds is lost.</summary>
    const float LastCall = 5;

    /// <summary>Seconds for which rivals may be trusted to keep a full ring.</summary>
    const float RivalsPatience = 4.2f;

    static ActiveSkillController? _instance;

    /// <summary>The skills of the running activation in the order of their use.</summary>
    readonly List<SkillData> executionActiveSkill = [];

    /// <summary>Seconds of charge by side (the player first) and slot.</summary>
    float[][]? saveTime;
    Func<float>? getTimeFunc;
    float lastUpdateTime = BattleSystem.battleTimeCon;
    float countTime;
    int endPreAnimNum;
    int activationCount;
    bool isVoiseWait;

    public static ActiveSkillController instance =>
        _instance.Exists() ? _instance : _instance = BattleRoot.Create<ActiveSkillController>();

    /// <summary>An activation is running.</summary>
    public bool isUseSkill { get; private set; }

    /// <summary>Further skills may still join it.</summary>
    public bool canSkill { get; private set; }

    /// <summary>The player opened the running or the last activation.</summary>
    public bool isFirstPlayer { get; private set; }

    /// <summary>Buff icons hold their changes from a use until its score is split.</summary>
    public bool isNotBuffIcon { get; set; }
    public bool gameEndFlg { get; set; }

    /// <summary>The longest chain in which the player took part.</summary>
    public int myMaxChainNum { get; private set; }

    public void SetTimeFunc(Func<float> func) => getTimeFunc = func;

    public void Init()
    {
        saveTime = [new float[CharacterDataStorage.Slots], new float[CharacterDataStorage.Slots]];
        lastUpdateTime = BattleTimer.battleFirstTime;
    }

    // ---- charge

    protected override void OnFrame()
    {
        if (getTimeFunc == null || saveTime == null)
            return;
        var now = getTimeFunc();
        if (now == lastUpdateTime)
            return;
        Charge(true, lastUpdateTime - now);
        Charge(false, lastUpdateTime - now);
        lastUpdateTime = now;
    }

    void Charge(bool isPlayer, float seconds)
    {
        var passives = PassiveSkillController.instance;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
            if (passives.OfSlot(SkillInfluence.skillGaugeStop, isPlayer, slot) == 0)
                ChargeOf(isPlayer, slot) += (passives.OfSlot(SkillInfluence.skillSpeed, isPlayer, slot) + 100) / 100f * seconds;
    }

    ref float ChargeOf(bool isPlayer, int slot) => ref saveTime![isPlayer ? 0 : 1][slot];

    MasterActiveSkill.List? SkillOf(int charaNo, bool isPlayer) =>
        saveTime == null ? null : CharacterDataStorage.instance(isPlayer).Card(charaNo)?.active;

    /// <summary>How full the gauge is; 1 or more means ready.</summary>
    public float RemainingRatio(int charaNo, bool isPlayer) =>
        SkillOf(charaNo, isPlayer) is { } skill ? ChargeOf(isPlayer, charaNo) / skill.necessary_time : 0;

    /// <summary>Seconds of charge still missing; negative when it has been full for a while.</summary>
    public float RemainingTime(int charaNo, bool isPlayer) =>
        SkillOf(charaNo, isPlayer) is { } skill ? skill.necessary_time - ChargeOf(isPlayer, charaNo) : NeverReady;

    public void AddSkillTime(bool isPlayer, int charaNo, float time)
    {
        if (saveTime != null)
            ChargeOf(isPlayer, charaNo) = Math.Max(0, ChargeOf(isPlayer, charaNo) + time);
    }

    // ---- use

    /// <summary>The slot has joined the running activation.</summary>
    public bool IsAlreadyWait(int charaNo, bool isPlayer)
    {
        foreach (var use in executionActiveSkill)
            if (use.isPlayer == isPlayer && use.charaNo == charaNo)
                return true;
        return false;
    }

    /// <summary>How many skills of a side have joined the running activation.</summary>
    public int QueuedCount(bool isPlayer)
    {
        var count = 0;
        foreach (var use in executionActiveSkill)
            if (use.isPlayer == isPlayer)
                count++;
        return count;
    }

    /// <summary>What this full ring says. Kept skills are the stronger ones, so it urges nobody before its moment has come.</summary>
    public RingCall CallOf(int charaNo)
    {
        if (isUseSkill)
            return CallInExchange(charaNo);
        if (BattleTutorialController.instance is { IsTutorial: true, isEndSkillEndStep: false })
            return RingCall.Tap;
        var full = 0;
        var spare = 0;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            if (!IsOnOffer(slot))
                continue;
            full++;
            if (IsSpare(slot))
                spare++;
        }
        var isLastCall = getTimeFunc?.Invoke() <= LastCall;
        if (isLastCall && WouldLoseToAnswer())
            return full < 2 ? RingCall.Save : RingCall.Ready;
        if (full < 2)
            return isLastCall || !IsWorthKeeping(charaNo) ? RingCall.Tap : RingCall.Save;
        if (!isLastCall && spare < 2 && !IsLockedBeforeRivalsAct())
            return RingCall.Ready;
        return full == CharacterDataStorage.Slots ? RingCall.All : RingCall.Both;
    }

    /// <summary>The rivals who wait for the player's skills with full rings would beat all of them together.</summary>
    bool WouldLoseToAnswer()
    {
        var ours = 0;
        var rivals = 0;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            if (IsOnOffer(slot))
                ours += ScoreOf(slot, true, isAnswer: false);
            if (BattleSystem.Instance.EnemyAI.WouldAnswer(slot))
                rivals += ScoreOf(slot, false, isAnswer: true);
        }
        return rivals >= ours;
    }

    bool IsOnOffer(int charaNo) => RemainingRatio(charaNo, true) >= 1 && !BattleSystem.IsSkillBlocked(charaNo, true);

    /// <summary>A lone full ring gains by waiting only if another dancer's can join it, or if it may answer a rival's skill.</summary>
    bool IsWorthKeeping(int charaNo)
    {
        var mayAnswer = PassiveSkillController.instance.OfSlot(SkillInfluence.counterBlock, true, charaNo) == 0;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            if (slot != charaNo && SkillOf(slot, true) != null && IsBeforeLastCall(SecondsUntilOnOffer(slot)))
                return true;
            if (mayAnswer && SkillOf(slot, false) != null && IsBeforeLastCall(RemainingTime(slot, false)))
                return true;
        }
        return false;
    }

    /// <summary>The half second keeps a ring that fills just then from being now in time and now too late.</summary>
    bool IsBeforeLastCall(float secondsFromNow) => lastUpdateTime - secondsFromNow > LastCall - .5f;

    /// <summary>Until the dancer's ring is full and no effect that is known now locks it.</summary>
    float SecondsUntilOnOffer(int charaNo)
    {
        var passives = PassiveSkillController.instance;
        var locked = passives.SecondsLocked(true, charaNo);
        var speed = (passives.OfSlot(SkillInfluence.skillSpeed, true, charaNo) + 100) / 100f;
        var charging = Math.Max(0, RemainingTime(charaNo, true)) / speed;
        var isStopped = passives.OfSlot(SkillInfluence.skillGaugeStop, true, charaNo) != 0;
        return isStopped ? locked + charging : Math.Max(locked, charging);
    }

    /// <summary>
    /// Used as soon as it was full, this ring would be full again in time to answer the rivals. All rings charge alike, so this
    /// stays true or false until somebody uses a skill, and what the rings say does not flicker.
    /// </summary>
    bool IsSpare(int charaNo) =>
        SkillOf(charaNo, true)!.necessary_time + RemainingTime(charaNo, true) <= FirstRivalsRemainingTime() + RivalsPatience;

    /// <summary>Whoever waits for the rivals would lose one of the skills before there is anything to answer.</summary>
    bool IsLockedBeforeRivalsAct() => PassiveSkillController.instance.SecondsUntilLock(true) < FirstRivalsRemainingTime();

    float FirstRivalsRemainingTime()
    {
        var first = float.MaxValue;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
            first = Math.Min(first, RemainingTime(slot, false));
        return first;
    }

    /// <summary>
    /// What this full ring can do for the running activation, against the rivals in it and those about to join. The stronger
    /// side takes all, with a bonus for each skill in it, so a weaker answer only adds to the loss.
    /// </summary>
    RingCall CallInExchange(int charaNo)
    {
        // A tie goes to the side that did not open.
        var lacking = isFirstPlayer ? 1 : 0;
        var own = ScoreOf(charaNo, true, !isFirstPlayer);
        var stronger = 0;
        var together = 0;
        var weakest = int.MaxValue;
        var full = 0;
        for (var slot = 0; slot < CharacterDataStorage.Slots; slot++)
        {
            var score = ScoreOf(slot, true, !isFirstPlayer);
            if (IsAlreadyWait(slot, false) || BattleSystem.Instance.EnemyAI.WillJoin(slot))
                lacking += ScoreOf(slot, false, isFirstPlayer);
            if (IsAlreadyWait(slot, true))
                lacking -= score;
            else if (IsOnOffer(slot))
            {
                full++;
                together += score;
                weakest = Math.Min(weakest, score);
                if (score > own || score == own && slot < charaNo)
                    stronger += score;
            }
        }
        if (lacking <= 0)
            return RingCall.Join;
        if (own >= lacking)
            return RingCall.Answer;
        // The rivals cannot be stopped, but will have spent their skills.
        if (together < lacking)
            return full < 2 ? RingCall.Save : RingCall.Ready;
        // Nobody gives more skills than it takes: the strongest go first.
        if (stronger >= lacking)
            return RingCall.Save;
        return full == CharacterDataStorage.Slots && together - weakest < lacking ? RingCall.All : RingCall.Both;
    }

    /// <summary>What the slot's skill adds to its side of an activation that it opens or answers, as far as that is sure.</summary>
    int ScoreOf(int charaNo, bool isPlayer, bool isAnswer)
    {
        if (SkillOf(charaNo, isPlayer) is not { } skill)
            return 0;
        var power = PassiveSkillController.instance.SurePowerOfSkill(charaNo, isPlayer, isAnswer);
        return ActiveSkillUseSituation.WithSkillPower(
            new(charaNo, isPlayer, RawScore(skill, charaNo, isPlayer) * (100 + power) / 100)
        );
    }

    static int RawScore(MasterActiveSkill.List skill, int charaNo, bool isPlayer) =>
        CharacterDataStorage.instance(isPlayer).GetCharaStatus(charaNo, true) * skill.skill_value / 100;

    /// <summary>Which kind of line the dancer says. Ask before <see cref="UseActiveSkill"/>.</summary>
    public ActiveSkillWordType GetActiveSkillWordType(int charaNo, bool isPlayer, out bool isCounter)
    {
        isCounter = executionActiveSkill.Count > 0 && isPlayer != isFirstPlayer;
        if (executionActiveSkill.Count == 0)
            return ActiveSkillWordType.firstWord;
        return QueuedCount(isPlayer) switch
        {
            0 => ActiveSkillWordType.counterWord,
            1 => ActiveSkillWordType.secondWord,
            _ => ActiveSkillWordType.thirdWord,
        };
    }

    /// <summary>Plays the voice of the line with this index. The chain window stays open until it is over.</summary>
    public void SetSkillVoice(int charaNo, ActiveSkillWordType wordType, int voiceNo, bool isPlayer)
    {
        var charaId = CharacterDataStorage.instance(isPlayer).GetCharaId(charaNo);
        StartRoutine(VoiceProc(BattleVoiceId.battle006 + (int)wordType, charaId, voiceNo + 1));
    }

    IEnumerator VoiceProc(BattleVoiceId kind, int charaId, int variant)
    {
        isVoiseWait = true;
        PlayVoice(kind, charaId, variant, true);
        while (isPlayVoice())
            yield return null;
        StopVoice();
        isVoiseWait = false;
    }

    /// <summary>Opens an activation with this slot's skill, or joins the running one.</summary>
    public void UseActiveSkill(int charaNo, bool isPlayer)
    {
        if (SkillOf(charaNo, isPlayer) is not { } skill)
            return;
        isUseSkill = true;
        isNotBuffIcon = true;
        countTime = isPlayer ? 0 : -EnemyExtraWindow;
        var isOpening = executionActiveSkill.Count == 0;
        if (!isOpening && !canSkill)
            return;

        executionActiveSkill.Add(new(skill, charaNo, CharacterDataStorage.instance(isPlayer).GetCharaId(charaNo), isPlayer));
        ChargeOf(isPlayer, charaNo) = 0;
        PlaySE(SeId.BattleSkillChain1 + (executionActiveSkill.Count - 1), false);
        if (!isOpening)
            return;
        endPreAnimNum = 0;
        activationCount++;
        isFirstPlayer = isPlayer;
        StartRoutine(UseActiveSkillProc());
    }

    /// <summary>A dancer who joined has finished the entrance.</summary>
    public void EndPreAnim() => endPreAnimNum++;

    IEnumerator UseActiveSkillProc()
    {
        canSkill = true;
        while ((countTime < ChainWindow || isVoiseWait) && !gameEndFlg)
        {
            countTime += Clock.Delta;
            yield return null;
        }
        canSkill = false;
        while (!gameEndFlg && endPreAnimNum < executionActiveSkill.Count)
            yield return null;

        if (!gameEndFlg)
            yield return FirstSkillActivation(isFirstPlayer);
        if (!gameEndFlg)
            executionActiveSkill.Clear();
        isUseSkill = false;
    }
}
