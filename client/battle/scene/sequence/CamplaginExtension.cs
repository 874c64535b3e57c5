namespace KITRA.SceneBattle;

using KITRA.App;
using KITRA.Network.Response;

/// <summary>Whether a campaign named in a duel's result is running.</summary>
public static class CamplaginExtension
{
    /// <summary>Both ends of its period count; without either it never runs.</summary>
    public static bool IsOpenCampaign(this Quest.List.Chapter.Mode.Campaign campaign) =>
        !string.IsNullOrEmpty(campaign.release)
        && !string.IsNullOrEmpty(campaign.end)
        && campaign.Release <= GameTimer.Now
        && GameTimer.Now <= campaign.End;
}
