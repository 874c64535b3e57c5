namespace KITRA.Data;

using KITRA.Network.Response;
using static KITRA.Data.CardDataManager;

public static partial class TeamDataManager
{
    /// <summary>A team of three dancers and three memories: the player's own, or a stage's.</summary>
    public sealed class TeamData
    {
        public const int Slots = 3;
        const int FirstGlowStick = 30,
            RainbowGlowStick = 37;

        public Team.List team = new();
        public bool isPlayer = true;

        /// <summary>The glow stick that lights each dancer, 0 for none.</summary>
        public readonly int[] setCyalumes = new int[Slots];

        MasterBattleStage.List.CharaIdList? charaIdList;
        MasterBattleStage.List.MemoryIdList? memoryIdList;
        CharaCardData?[]? _chara,
            _sortedChara;
        MemoryCardData?[]? _memory;
        int[]? _param;
        readonly int[] sortNo = new int[Slots];

        internal static Team.List Row(int no, string name, int[]? cards = null, int[]? memories = null) =>
            new()
            {
                no = no,
                name = name,
                chara_id_list =
                [
                    .. Enumerable
                        .Range(0, Slots)
                        .Select(i => new Team.List.CharaIdList { id = cards?.ElementAtOrDefault(i) ?? 0 }),
                ],
                memory_id_list =
                [
                    .. Enumerable
                        .Range(0, Slots)
                        .Select(i => new Team.List.MemoryIdList { id = memories?.ElementAtOrDefault(i) ?? 0 }),
                ],
            };

        /// <summary>The cards of an enemy team.</summary>
        public void Set(MasterBattleStage.List.CharaIdList charas, MasterBattleStage.List.MemoryIdList memories)
        {
            charaIdList = charas;
            memoryIdList = memories;
            Reset();
        }

        /// <summary>A card for each slot; null when it is empty or the card is gone. No team without dancers.</summary>
        public CharaCardData?[]? chara =>
            _chara ??= isPlayer
                ? team.chara_id_list is { Length: > 0 } ids
                    ? [.. ids.Take(Slots).Select(x => GetCharaCardByCardID(x.id))]
                    : null
                : charaIdList?.list is { Length: > 0 } rows
                    ? [.. rows.Take(Slots).Select(x => x == null ? null : Enemy(x.card_id, x.level, x.skill_level))]
                    : null;

        /// <inheritdoc cref="chara"/>
        public MemoryCardData?[]? memory =>
            _memory ??= isPlayer
                ? team.memory_id_list is { Length: > 0 } ids
                    ? [.. ids.Take(Slots).Select(x => GetMemoryCardByCardID(x.id))]
                    : null
                : memoryIdList?.list is { Length: > 0 } rows
                    ? [.. rows.Take(Slots).Select(x => x == null ? null : EnemyMemory(x.card_id, x.level, x.skill_level))]
                    : null;

        static CharaCardData? Enemy(int cardId, int level, int skillLevel)
        {
            var card = GetCharaCardByCardID_NoUser(cardId, level);
            card.charaCard.skill_level = skillLevel;
            return card.master_charaCard == null ? null : card;
        }

        static MemoryCardData? EnemyMemory(int cardId, int level, int skillLevel)
        {
            var card = GetMemoryCardByCardID_NoUser(cardId, level);
            card.memoryCard.skill_level = skillLevel;
            return card.master_memoryCard == null ? null : card;
        }

        /// <summary>The dancers without gaps between them.</summary>
        public CharaCardData?[] sortedChara
        {
            get
            {
                if (_sortedChara != null)
                    return _sortedChara;
                _sortedChara = new CharaCardData?[Slots];
                Array.Fill(sortNo, -1);
                var count = 0;
                for (var i = 0; i < (chara?.Length ?? 0); i++)
                    if (chara![i] is { } card)
                    {
                        _sortedChara[count] = card;
                        sortNo[count++] = i;
                    }
                return _sortedChara;
            }
        }

        // ---- appeal

        /// <summary>The appeal of each slot.</summary>
        public int[]? param
        {
            get
            {
                if (_param == null)
                    ParamCalculation();
                return _param;
            }
        }

        /// <summary>After the sins of the battle or the glow sticks have changed.</summary>
        public void ParamCalculation()
        {
            if (chara == null)
                return;
            var dancers = chara.Count(x => x != null);
            var shared = 0;
            for (var sin = SinValues.First; sin <= SinValues.Last && dancers > 0; sin++)
                shared += GetSinAppeal(memory, sin) / dancers;
            _param = new int[Slots];
            for (var i = 0; i < chara.Length; i++)
                if (chara[i] is { } card)
                    _param[i] = Light(shared + card.totalParam_useTeamDataSin, setCyalumes[i]);
        }

        static int Light(int appeal, int glowStick) =>
            glowStick switch
            {
                RainbowGlowStick => (int)MathF.Floor(appeal * 1.3f),
                >= FirstGlowStick and < RainbowGlowStick => (int)MathF.Floor(appeal * 1.1f),
                _ => appeal,
            };

        /// <summary>The appeal of the dancer at a place of <see cref="sortedChara"/>.</summary>
        public int GetSortedParam(int no) => sortedChara[no] == null ? 0 : param![sortNo[no]];

        /// <summary>The glow stick of the dancer at a place of <see cref="sortedChara"/>, or 0.</summary>
        public int GetSortedCyalume(int no) => sortedChara[no] == null ? 0 : setCyalumes[sortNo[no]];

        /// <summary>What the whole team has of a sin.</summary>
        public int GetSinParam(int sin, bool useTeamDataSin) =>
            useTeamDataSin
                ? GetSinAppeal(chara, sin) + GetSinAppeal(memory, sin)
                : (chara ?? []).Sum(x => x?.Params[sin] ?? 0) + (memory ?? []).Sum(x => x?.Params[sin] ?? 0);

        static int GetSinAppeal(CardData?[]? cards, int sin)
        {
            var sum = 0;
            foreach (var card in cards ?? [])
                if (card != null)
                    sum += card.Params.Appeal(sin, card.Types);
            return sum;
        }

        /// <summary>Some card gains by the sins of the battle.</summary>
        public bool isBoost =>
            (chara ?? []).Any(card => card != null && (IsBoost(card, mainSin) || (subSin ?? []).Any(sin => IsBoost(card, sin))));

        public void Reset()
        {
            ResetSortChara();
            _chara = null;
            _memory = null;
            _param = null;
        }

        public void ResetSortChara() => _sortedChara = null;
    }
}
