namespace KITRA.Gacha;

using Reward = KITRA.Network.Response.MasterGacha.List.CountReward;

/// <summary>How far the player has come on a board's way from bonus to bonus.</summary>
public sealed class BonusProgress(GachaDataManager.GachaData? board)
{
    public Reward[] Rewards { get; } = [.. (board?.MasterData?.count_reward ?? []).OrderBy(reward => reward.need_count)];
    public int NowTimes { get; } = board?.Data?.mode.Sum(mode => mode.count) ?? 0;
    public int Earned => Rewards.Count(reward => reward.need_count <= NowTimes);
    public Reward? Next => Rewards.ElementAtOrDefault(Earned);
    public int MoreTimes => Next?.need_count - NowTimes ?? 0;
}
