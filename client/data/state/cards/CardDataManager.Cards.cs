namespace KITRA.Data;

using KITRA.Network.Response;

public static partial class CardDataManager
{
    /// <summary>What character cards and memory cards have in common.</summary>
    public abstract class CardData
    {
        int useMovieStillNum;

        /// <summary>The picture whose moving still is being counted.</summary>
        public int movieStillImageNo;

        protected abstract int ImageNo { get; }

        /// <summary>The card as it is now.</summary>
        public abstract SinValues Params { get; }

        /// <summary>The card's rank in each sin.</summary>
        public abstract SinValues Types { get; }
        public abstract SinValues LevelParams(int level);

        public int totalParam => Params.Total;
        public int totalParam_useTeamDataSin => Params.Appeal(Types);

        protected static int ParameterCap => Master?.master_card_lv.normal_parameter_cap ?? 0;

        /// <summary>Counts a view that starts or stops showing the moving still of a picture.</summary>
        public void UseMovieStill(int imageNo, bool isEnd)
        {
            if (imageNo != movieStillImageNo || imageNo != ImageNo)
            {
                if (isEnd)
                    return;
                useMovieStillNum = 0;
                movieStillImageNo = imageNo;
            }
            useMovieStillNum += isEnd ? -1 : 1;
        }

        /// <summary>How many views show the moving still; at 0 it can be unloaded.</summary>
        public int GetUseMovieStillNum(int imageNo) => imageNo == ImageNo ? useMovieStillNum : 0;
    }

    /// <summary>An owned character card.</summary>
    public sealed class CharaCardData(CharaCard.List charaCard) : CardData
    {
        // Lust, greed, wrath, sloth, pride, envy. Gluttony never comes first this way.
        static readonly int[] typeOrder = [5, 2, 4, 7, 1, 3];

        PassiveSkillData? _passive,
            _passive_inActive;
        List<MasterActiveSkillText.List>? _activeText;

        public CharaCard.List charaCard = charaCard;

        public MasterCharaCard.List? master_charaCard => Master?.GetCharaCard(charaCard.card_id);
        public int maxLevel => charaCard.max_level;
        public bool IsMaxRank => charaCard.rank == master_charaCard?.rarity;

        protected override int ImageNo => charaCard.image_no;
        public override SinValues Params => charaCard.Params();
        public override SinValues Types => master_charaCard?.Types() ?? default;

        public override SinValues LevelParams(int level) =>
            master_charaCard is { } master
                ? master.Params().AtLevel(level, master.MaxParams(), master.rarity, ParameterCap)
                : default;

        /// <summary>The sin that the card stands for.</summary>
        public int GoodSin()
        {
            if (master_charaCard is not { } master)
                return 0;
            var types = master.Types();
            foreach (var sin in typeOrder)
                if (types[sin] == 1)
                    return sin;
            return master.Params().Strongest;
        }

        public MasterActiveSkill.List? active =>
            master_charaCard is { } master ? ActiveSkill(master.active_skill_id, charaCard.skill_level) : null;

        public PassiveSkillData? passive => _passive ??= Passive(master_charaCard?.passive_skill_id);

        /// <summary>The passive skill that the active one brings along.</summary>
        public PassiveSkillData? passive_inActive => _passive_inActive ??= Passive(active?.passive_skill_id);

        public List<MasterActiveSkillText.List> activeText =>
            _activeText ??= [
                .. (masterActiveSkillText?.list ?? []).Where(x =>
                    x.active_skill_text_id == master_charaCard?.active_skill_text_id
                ),
            ];

        PassiveSkillData? Passive(int? id)
        {
            if (id == null)
                return null;
            var skill = new PassiveSkillData();
            skill.Set(id.Value, charaCard.skill_level);
            if (skill.passiveSkill == null)
                skill.Set(id.Value, 1);
            return skill;
        }

        /// <summary>The skills are looked up again, as after a new level or new tables.</summary>
        public void Reset()
        {
            _passive = null;
            _passive_inActive = null;
            _activeText = null;
        }
    }

    /// <summary>An owned memory card.</summary>
    public sealed class MemoryCardData(MemoryCard.List memoryCard) : CardData
    {
        PassiveSkillData? _passive;

        public MemoryCard.List memoryCard = memoryCard;

        public MasterMemoryCard.List? master_memoryCard => Master?.GetMemoryCard(memoryCard.card_id);
        public int maxLevel => memoryCard.max_level;
        public bool IsMaxRank => memoryCard.rank == master_memoryCard?.rarity;

        protected override int ImageNo => memoryCard.image_no;
        public override SinValues Params => memoryCard.Params();
        public override SinValues Types => master_memoryCard?.Types() ?? default;

        public override SinValues LevelParams(int level) =>
            master_memoryCard is { } master
                ? master.Params().AtLevel(level, master.MaxParams(), master.rarity, ParameterCap)
                : default;

        /// <inheritdoc cref="CharaCardData.GoodSin"/>
        public int GoodSin() => master_memoryCard?.Params().Strongest ?? 0;

        public PassiveSkillData? passive
        {
            get
            {
                if (_passive != null || master_memoryCard is not { } master)
                    return _passive;
                _passive = new PassiveSkillData();
                _passive.Set(master.passive_skill_id, memoryCard.skill_level);
                return _passive;
            }
        }

        public void Reset() => _passive = null;
    }

    /// <summary>Fragments of one card.</summary>
    public sealed class CardFragmentData(Fragment.List fragment)
    {
        public Fragment.List fragment = fragment;

        public MasterFragment.List? master_fragment => Master?.GetFragment(fragment.item_id);
        public MasterCharaCard.List? master_charaCard =>
            master_fragment is { card_type: (int)CardType.Character } master ? Master!.GetCharaCard(master.card_id) : null;
        public MasterMemoryCard.List? master_memoryCard =>
            master_fragment is { card_type: (int)CardType.Memory } master ? Master!.GetMemoryCard(master.card_id) : null;

        public string fragment_name => master_charaCard?.card_name ?? master_memoryCard?.card_name ?? "";
        public int rarity => master_charaCard?.rarity ?? master_memoryCard?.rarity ?? 0;
        public int totalParam => master_charaCard?.Params().Total ?? master_memoryCard?.Params().Total ?? 0;

        public int GoodSin() => master_charaCard?.Params().Strongest ?? master_memoryCard?.Params().Strongest ?? 0;

        /// <summary>There are enough of them to make the card.</summary>
        public bool IsComplete => master_fragment is { } master && fragment.have_num >= master.need_num;

        /// <summary>0 while the player does not have the card.</summary>
        public int SkillLevel =>
            master_fragment is { } master
            && (GetCharaCardByCardID(master.card_id)?.charaCard ?? (OwnedCard?)GetMemoryCardByCardID(master.card_id)?.memoryCard)
                is { } card
                ? card.skill_level
                : 0;

        /// <summary>The player has the card with its skill at the top: it would only turn into golden scraps.</summary>
        public bool IsSpare => SkillLevel >= CardCurve.TopSkillLevel;

        /// <summary>The card has no use for more.</summary>
        public bool IsEnough =>
            master_fragment is { } master && fragment.have_num >= CardCurve.UsableScraps(SkillLevel, master.need_num);

        /// <summary>The player should hear of them: they make a card, or one better.</summary>
        public bool IsGain => IsComplete && !IsSpare;
    }

    /// <summary>A passive skill at a level.</summary>
    public sealed class PassiveSkillData
    {
        public MasterPassiveSkill.List? passiveSkill;

        public void Set(int ID, int level) => passiveSkill = PassiveSkill(ID, level);

        public void Reset() => passiveSkill = null;
    }
}
