namespace KITRA.SceneBoxGacha;

using KITRA.Network.Response;

/// <summary>What the player's points and the stock of the current drawer allow.</summary>
public sealed class BoxOffer(BoxGacha.List data)
{
    public const int MostAtOnce = 10;

    public int Cost => data.Master?.cost.FirstOrDefault()?.need_count ?? 0;

    /// <summary>How many letters can be opened at once.</summary>
    public int Affordable => Cost < 1 ? 0 : Math.Min(Math.Min(data.GetCurrentRemainingNum(), data.point / Cost), MostAtOnce);

    public BoxGachaRoot.SkipButtonState SkipState =>
        data.Master?.box.Any(box => box.ExistSpecial) != true ? BoxGachaRoot.SkipButtonState.Disable
        : CanSkip ? BoxGachaRoot.SkipButtonState.Active
        : BoxGachaRoot.SkipButtonState.Deactive;

    /// <summary>A drawer may be left once its special prizes are out, if another follows.</summary>
    bool CanSkip =>
        data.IsInPeriod
        && data.GetCurrentBox() is { } drawn
        && data.Master is { } master
        && (master.IsLoop || drawn != data.box[^1])
        && master.GetBox(drawn.box_id) is { ExistSpecial: true } full
        && drawn.reward.All(x => full.GetReward(x.reward_id) is not { IsSpecial: true } prize || x.get_count >= prize.max_count);
}
