namespace KITRA.SceneBattle;

using KITRA.App;
using static KITRA.Data.CardDataManager;
using static KITRA.Data.TeamDataManager;
using static PassiveSkillController;

/// <summary>One side's team in a battle, and the status that its cards dance with. Slot 0 is the centre.</summary>
public sealed class CharacterDataStorage : Component
{
    public const int Slots = TeamData.Slots;

    /// <summary>Turns a card's appeal into its battle status.</summary>
    public const float battleParamCon = .012f;

    /// <summary>Rivals without a character of their own are this id plus their attribute.</summary>
    public const int RivalIdBase = 907;

    static CharacterDataStorage? _player;
    static CharacterDataStorage? _enemy;

    TeamData? _teamData;

    public static CharacterDataStorage player => _player.Exists() ? _player : _player = Create(true);
    public static CharacterDataStorage enemy => _enemy.Exists() ? _enemy : _enemy = Create(false);

    public static CharacterDataStorage instance(bool isPlayer) => isPlayer ? player : enemy;

    public bool isPlayer { get; private set; }

    /// <summary>For the player this is the team store's own object, not a copy.</summary>
    public TeamData teamData => _teamData ??= BuildTeam();

    static TeamData? ChosenTeam => useTeamNo != 0 ? teamList.Find(x => x.team.no == useTeamNo) : saveRecommendedTeam;

    static CharacterDataStorage Create(bool isPlayer)
    {
        var storage = BattleRoot.Create<CharacterDataStorage>();
        storage.isPlayer = isPlayer;
        return storage;
    }

    TeamData BuildTeam()
    {
        TeamData team;
        if (isPlayer)
        {
            team = ChosenTeam ?? new();
            team.ParamCalculation();
        }
        else
        {
            team = new() { isPlayer = false };
            team.Set(BattleSystem.stageData.stage.chara_id_list, BattleSystem.stageData.stage.memory_id_list);
        }
        team.ResetSortChara();
        return team;
    }

    /// <summary>The card in a slot; null for an empty place.</summary>
    public CharaCardData? Card(int charaPos) => charaPos is >= 0 and < Slots ? teamData.sortedChara[charaPos] : null;

    /// <summary>A battle uses up the player's glow sticks.</summary>
    public void ResetCyalume()
    {
        if (isPlayer && ChosenTeam is { } team)
            Array.Clear(team.setCyalumes);
    }

    /// <summary>The status of a slot; 0 while it is paralysed, unless passive effects are ignored.</summary>
    public int GetCharaStatus(int charaPos, bool noCheakPassice)
    {
        if (!noCheakPassice && PassiveSkillController.instance.IsParalysed(isPlayer, charaPos))
            return 0;
        return (int)(teamData.GetSortedParam(charaPos) * battleParamCon);
    }

    /// <summary>The side's status for a turn. <paramref name="rateChange"/> adds percent points by slot.</summary>
    public int GetTeamStatus(int[]? rateChange)
    {
        var sum = 0;
        for (var slot = 0; slot < Slots; slot++)
        {
            float percent = 100 + PassiveSkillController.instance.OfSlot(SkillInfluence.appeal, isPlayer, slot);
            if (slot < rateChange?.Length)
                percent += rateChange[slot];
            sum += (int)(percent * GetCharaStatus(slot, false) / 100);
        }
        return sum;
    }

    /// <summary>The side's status without any passive effect.</summary>
    public int GetBaseStatus() => Enumerable.Range(0, Slots).Sum(slot => GetCharaStatus(slot, true));

    /// <summary>Nobody of this side can dance.</summary>
    public bool IsAllParalysed()
    {
        for (var slot = 0; slot < Slots; slot++)
            if ((slot == 0 || Card(slot) != null) && !PassiveSkillController.instance.IsParalysed(isPlayer, slot))
                return false;
        return true;
    }

    /// <summary>The rival who stands for the card's attribute.</summary>
    public static int RivalId(CharaCardData card) => RivalIdBase + card.GoodSin();

    /// <summary>Whose voice a slot speaks with; 0 for an empty place.</summary>
    public int GetCharaId(int charaPos) => Card(charaPos) is { } card ? VoiceOf(card) : 0;

    public int GetRandCharaId() => RandomVoice(_ => true) ?? 0;

    /// <summary>Prefers the dancers who are lit by a glow stick.</summary>
    public int GetRandCharaId_priority() => RandomVoice(index => teamData.setCyalumes[index] != 0) ?? GetRandCharaId();

    int? RandomVoice(Func<int, bool> isCandidate)
    {
        var cards = (teamData.chara ?? []).Where((card, index) => card != null && isCandidate(index)).ToList();
        return cards.Count == 0 ? null : VoiceOf(cards[Luck.Range(0, cards.Count)]!);
    }

    int VoiceOf(CharaCardData card)
    {
        var charaId = card.master_charaCard?.chara_id ?? 0;
        return charaId == 0 && !isPlayer ? RivalId(card) : charaId;
    }
}
