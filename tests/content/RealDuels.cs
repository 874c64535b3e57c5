namespace Tests.Content;

using System.Text.Json.Nodes;
using Engine;
using KITRA.Data;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneBattle;
using Tests.Client;

/// <summary>What a player takes into a duel.</summary>
sealed record Lineup(List<JsonObject> Cards, int RainbowSticks = 0);

/// <summary>The game's own stages, danced by the client's rules with cards as the server sent them. Players may share them.</summary>
sealed class RealDuels : StoreStage
{
    const int FirstMemory = 2000;

    /// <summary>The client's stores hold one duel at a time.</summary>
    readonly Lock stage = new();

    public RealDuels(JsonObject masterData) => Master = Json.Read<MetaGetData.ResponseData>(masterData.ToJsonString());

    /// <summary>What the weakest skill scores, in per cent of one turn of its dancer.</summary>
    public static int WeakestSkill => Master.master_active_skill.list!.Min(skill => skill.skill_value);

    /// <summary>The troupe's appeal over the rivals'. Below 1 the preparation forecasts a loss.</summary>
    public double Odds(int part, Lineup troupe)
    {
        using var turn = stage.EnterScope();
        using var duel = SetUp(part, troupe, 0);
        var ours = CharacterDataStorage.player.teamData;
        var rivals = CharacterDataStorage.enemy.teamData;
        // The forecast of a boss duel takes the mean of its two halves.
        TeamDataManager.isBossAverage = BattleSystem.stageData.stage.is_boss == 1;
        ours.ParamCalculation();
        rivals.ParamCalculation();
        return (double)ours.param!.Sum() / rivals.param!.Sum();
    }

    /// <summary>How a duel ended, its longest chain of skills, and how long it took from curtain to curtain.</summary>
    public readonly record struct Outcome(bool IsWon, int Ours, int Theirs, int Mark, int Chain, float Seconds)
    {
        public bool HasLed => Ours > Theirs;

        /// <summary>The score in terms of what a win took.</summary>
        public double Share => Ours / (double)Math.Max(Mark, Theirs);
    }

    public Outcome Dance(int part, Lineup troupe, int seed, Taps taps)
    {
        using var turn = stage.EnterScope();
        using var duel = SetUp(part, troupe, seed);
        var isWon = duel.Dance(taps);
        return new(
            isWon,
            ScoreController.player.totalScore,
            ScoreController.enemy.totalScore,
            BattleSystem.stageData.stage.value_lv1,
            ActiveSkillController.instance.myMaxChainNum,
            duel.Seconds
        );
    }

    /// <summary>The share of twenty duels that is won.</summary>
    public double Chance(int part, Lineup troupe, Taps taps, int firstSeed = 1) =>
        Enumerable.Range(firstSeed, 20).Average(seed => Dance(part, troupe, seed, taps).IsWon ? 1 : 0);

    static SimulatedDuel SetUp(int part, Lineup troupe, int seed)
    {
        var dancers = troupe.Cards.FindAll(card => IdOf(card) < FirstMemory);
        var memories = troupe.Cards.FindAll(card => IdOf(card) >= FirstMemory);
        CardDataManager.SetCard(new() { list = [.. dancers.Select(card => Json.Read<CharaCard.List>(card.ToJsonString()))] });
        CardDataManager.SetMemory(new() { list = [.. memories.Select(card => Json.Read<MemoryCard.List>(card.ToJsonString()))] });
        var stage = Master.master_battle_stage.list!.First(row => row.id == part);
        return new(
            stage,
            dancers.Select(IdOf),
            memories.Select(IdOf),
            seed,
            isSecret: part / 100 % 10 == 2,
            troupe.RainbowSticks
        );
    }

    static int IdOf(JsonObject card) => (int)card["card_id"]!;
}
