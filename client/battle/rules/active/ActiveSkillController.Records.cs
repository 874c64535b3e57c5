namespace KITRA.SceneBattle;

using KITRA.Network.Response;

public sealed partial class ActiveSkillController
{
    /// <summary>One use of an active skill: its row, its slot, whose voice speaks for it, and its side.</summary>
    public readonly record struct SkillData(MasterActiveSkill.List skill, int charaNo, int charaID, bool isPlayer);

    /// <summary>The running tally of one activation, which the passive skills' triggers read.</summary>
    public sealed class ActiveSkillUseSituation
    {
        /// <summary>A resolved skill and its raw score.</summary>
        public readonly record struct Entry(int charaNo, bool isPlayer, int value);

        public readonly List<Entry> datas = [];
        public bool isPlayerWin;

        /// <summary>The number of this activation in the battle, from 1.</summary>
        public int activationCount;

        public bool isPlayerFirst => datas.Count > 0 && datas[0].isPlayer;
        public int chain => datas.Count;

        public void SetData(bool IsPlayer, int CharaNo, int Value) => datas.Add(new(CharaNo, IsPlayer, Value));

        /// <summary>Slot -1 asks for any slot of the side.</summary>
        public bool IsUseSkill(bool isPlayer, int charaNo) =>
            datas.Exists(entry => entry.isPlayer == isPlayer && (charaNo == -1 || entry.charaNo == charaNo));

        public bool IsUseCounter(bool isPlayer, int charaNo) => isPlayer != isPlayerFirst && IsUseSkill(isPlayer, charaNo);

        /// <summary>The opening side's sum less the other's.</summary>
        public int GetScore() => Sum(isPlayerFirst) - Sum(!isPlayerFirst);

        /// <summary>The greater sum, negative when it is the countering side's. A tie goes to the counter.</summary>
        public int GetResultScore()
        {
            var first = Sum(isPlayerFirst);
            var counter = Sum(!isPlayerFirst);
            return first > counter ? first : -counter;
        }

        int Sum(bool isPlayer) => datas.Where(entry => entry.isPlayer == isPlayer).Sum(WithSkillPower);

        /// <summary>What a skill adds to its side: its raw score, with the power that passive effects lend it.</summary>
        public static int WithSkillPower(Entry entry)
        {
            var power = PassiveSkillController.instance.OfSlot(
                PassiveSkillController.SkillInfluence.skillPower,
                entry.isPlayer,
                entry.charaNo
            );
            return (int)((power + 100) / 100f * entry.value);
        }
    }

    /// <summary>A resolved activation, ready to be shown.</summary>
    public sealed class ActiveSkillDataCache
    {
        /// <summary>A resolved skill, and how the exchange stands after it.</summary>
        /// <param name="SkillData">The use.</param>
        /// <param name="Chain">Its position over both sides, from 1.</param>
        /// <param name="Score">What it adds to its side.</param>
        /// <param name="ScoreSkillInfurence">The result score so far.</param>
        /// <param name="ScoreGauge">The difference between the sides so far.</param>
        public sealed record SkillDataCache(SkillData SkillData, int Chain, int Score, int ScoreSkillInfurence, int ScoreGauge)
        {
            public bool IsPassiveExecuted { get; set; }
        }

        public readonly ActiveSkillUseSituation Situation = new();
        public readonly List<SkillDataCache> FirstSkillDataCache = [];
        public readonly List<SkillDataCache> CounterSkillDataCache = [];

        /// <summary>The share of the result that the winner gains, in percent.</summary>
        public int DivisionRatio;
        public int DivisionNewScore;

        public IEnumerable<SkillDataCache> All => FirstSkillDataCache.Concat(CounterSkillDataCache);
    }
}
