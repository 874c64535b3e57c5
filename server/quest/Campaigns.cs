namespace GameServer;

using Campaign = KITRA.Network.Response.Quest.List.Chapter.Mode.Campaign;

/// <summary>A bonus on some maps for a time, from the file campaign.json. The client is told only what the record holds.</summary>
sealed class CampaignRule : Campaign
{
    /// <summary>Game days on which it comes back every week, Sunday being 0; without any, its own dates hold.</summary>
    public List<int> weekdays = [];

    /// <summary>Where it holds; 0 is everywhere.</summary>
    public int quest_id,
        chapter_no,
        mode_type;

    public CampaignRule() => campaign_rate = 100;

    public static Campaign[] Of(
        Call call,
        MasterQuest.List quest,
        MasterQuest.List.Chapter chapter,
        MasterQuest.List.Chapter.Mode mode
    ) =>
        [
            .. call
                .Game.Rules.Get<List<CampaignRule>>("campaign")
                .Select(campaign => campaign.Dated(call))
                .OfType<CampaignRule>()
                .Where(campaign =>
                    call.IsWithin(campaign.release, campaign.end)
                    && (campaign.quest_id == 0 || campaign.quest_id == quest.quest_id)
                    && (campaign.chapter_no == 0 || campaign.chapter_no == chapter.no)
                    && (campaign.mode_type == 0 || campaign.mode_type == mode.mode_type)
                ),
        ];

    /// <summary>A weekly campaign with the dates of the player's present game day; null on its days off.</summary>
    CampaignRule? Dated(Call call)
    {
        if (weekdays.Count == 0)
            return this;
        var today = Today.Of(call);
        var daysLeft = Enumerable.Range(0, 7).TakeWhile(day => weekdays.Contains((today.Weekday + day) % 7)).Count();
        if (daysLeft == 0)
            return null;
        var dated = (CampaignRule)MemberwiseClone();
        // A day earlier than needed: after a journey west the game day has not begun by the new clock.
        dated.release = Wire.Date(today.End.AddDays(-2));
        dated.end = Wire.Date(today.End.AddDays(daysLeft - 1));
        return dated;
    }

    public static Campaign[] Of(Call call, Part part) => Of(call, part.Quest, part.Chapter, part.Mode);

    /// <summary>What is not won yet costs no AP while a campaign says so.</summary>
    public static bool IsFree(Call call, Part part) =>
        !call.Player.Get<Journey>().IsCleared(part.Id)
        && Of(call, part).Any(campaign => campaign.campaign_type == (int)CampaignType.ZeroAp);

    /// <summary>The best rate of one kind in percent; 100 without a campaign.</summary>
    public static int Rate(Campaign[] campaigns, CampaignType type) =>
        campaigns
            .Where(campaign => campaign.campaign_type == (int)type)
            .Select(campaign => campaign.campaign_rate)
            .DefaultIfEmpty(100)
            .Max();
}
