namespace GameServer;

using BattleStatus = KITRA.Network.Response.PartSave.BattleStatus;
using StepStatus = KITRA.Network.Response.PartSave.ScenarioAndTouchStatus;

/// <summary>Battles: paying for them, and what they bring.</summary>
static class Battles
{
    const int Won = 1,
        CutForGems = 2;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["quest/getBattleInfo"] = GetInfo;
        routes["quest/startBattle"] = Start;
        routes["quest/endBattle"] = End;
        routes["quest/retireBattle"] = Retire;
        routes["quest/quickBattle"] = Quick;
    }

    static BattleRules RulesOf(Call call) => call.Game.Rules.Get<BattleRules>("battle");

    static MasterBattleStage.List StageOf(Part part) =>
        part.Stage ?? throw new Refusal(AppStatus.Ignore, $"part {part.Id} has no battle");

    /// <summary>What tells a duel's rewards from those of the other way: the card whose scraps it brings.</summary>
    public static int ItemOnSign(Call call, int id) =>
        QuestMap.Get(call, id) is { Node.part_sign: not "", Stage: not null } part
            ? RulesOf(call).DropsOf(call.Game, part).FirstOrDefault(drop => drop.Drop.item_type == (int)ItemType.CardFragment).Item
            : 0;

    static Answer GetInfo(Call call)
    {
        var part = QuestMap.Get(call, call.Read<QuestGetBattleInfoRequest>().part_id);
        StageOf(part);
        var rewards = RulesOf(call)
            .DropsOf(call.Game, part)
            .Select(
                (drop, i) =>
                    new BattleStage.Reward.List
                    {
                        type = drop.Drop.special ? 2 : 1,
                        no = i + 1,
                        item_id = drop.Item,
                    }
            );
        return new()
        {
            new BattleStage
            {
                reward = new() { list = [.. rewards] },
                read_scenario =
                [
                    .. part
                        .Node.scenario.Where(story => call.Player.Get<Stories>().IsRead(story.id))
                        .Select(story => new BattleStage.ReadScenario { id = story.id }),
                ],
            },
        };
    }

    static Answer Start(Call call)
    {
        var request = call.Read<QuestStartBattleRequest>();
        var part = QuestMap.Get(call, request.part_id);
        var stage = StageOf(part);
        var save = call.Player.Get<Journey>().Current;
        if (save.id != part.Id || save.battle is BattleStatus.END_WIN)
            throw new Refusal(AppStatus.Ignore, "start the part first");
        if (save.battle == BattleStatus.IN_PROGRESS)
            return []; // taken up again after a break: it was paid for

        save.team = Math.Max(0, request.team_no); // -1 also means the free team
        if (request.team is [var free, ..])
            Teams.Keep(call, free);
        save.cards = Teams.CardsOf(call, save.team);
        if (save.cards.Count == 0)
            throw new Refusal(AppStatus.Ignore, "the team is empty");
        save.cut = CutOf(call, part, request.battle_cut);
        Tries.Use(call, part, 1);
        save.is_free = CampaignRule.IsFree(call, part);
        if (!save.is_free)
            Ap.Pay(call, stage.cost_ap);
        save.items = [.. request.item.Take(3).Select(item => item.item_id)];
        foreach (var item in save.items.Where(item => item > 0))
        {
            if (call.Game.Tables.Find<MasterItem.List>(item)?.Type != ItemType.Cheering)
                throw new Refusal(AppStatus.Ignore, $"item {item} does not help in battle");
            call.Player.Get<Items>().Pay(item, 1);
        }
        save.battle = BattleStatus.IN_PROGRESS;
        return new() { Tries.Record(call, part) };
    }

    /// <summary>A strong team may skip a battle. On a special event that is free only for subscribers.</summary>
    static int CutOf(Call call, Part part, int cut)
    {
        const int free = 1,
            ordinaryEvent = 1;
        var isFree =
            (Subscription.IsVip(call) && part.Mode.vip_battle_cut_rate > 0)
            || (part.Mode.battle_cut_rate > 0 && part.Quest.quest_type <= ordinaryEvent);
        if ((cut == free && !isFree) || cut is < 0 or > CutForGems)
            throw new Refusal(AppStatus.Ignore, "this battle cannot be skipped");
        if (cut == CutForGems)
            call.Player.Get<Items>().Pay(ItemId.Premium, call.Game.Rules.Setting(ServerSettingType.EventBattleSkipCost));
        return cut;
    }

    /// <summary>What the duel in progress has cost.</summary>
    public static IEnumerable<Reward> Cost(Call call, Part part)
    {
        var save = call.Player.Get<Journey>().Current;
        if (!save.is_free)
            yield return new() { item_id = ItemId.Ap, count = StageOf(part).cost_ap };
        foreach (var stick in save.items.Where(item => item > 0))
            yield return new() { item_id = stick, count = 1 };
        if (save.cut == CutForGems)
            yield return new()
            {
                item_id = ItemId.Premium,
                count = call.Game.Rules.Setting(ServerSettingType.EventBattleSkipCost),
            };
    }

    static Answer End(Call call)
    {
        var journey = call.Player.Get<Journey>();
        var request = call.Read<QuestEndBattleRequest>();
        var part = QuestMap.Get(call, request.part_id);
        var stage = StageOf(part);
        var save = journey.Current;
        if (save.id != part.Id || save.battle != BattleStatus.IN_PROGRESS)
            throw new Refusal(AppStatus.Ignore, "no battle is running");

        var stars = request.result_type == Won ? stage.StarsFor(request.score) : 0;
        save.battle = stars > 0 ? BattleStatus.END_WIN : BattleStatus.END_LOSE;
        save.is_first_clear = stars > 0 && !journey.IsCleared(part.Id);
        Missions.Count(call, Deed.Battle);
        var result = Result(call, part, [Reap(call, part, stars, save.cards)]);
        result.tips = Advice.For(call, request.chain_count);
        var answer = new Answer { result };
        var closing = save.stories.FindAll(story => stars > 0 && story.status == StepStatus.BEGIN);
        if (stars > 0)
            Clear(call, part, stars);
        else if (Tutorials.IsInFirstDuel(call))
            journey.Touch(part.Id).is_clear = true; // the guided road goes on after a loss too
        // Home offers what is running: the story after the duel must not be lost with a game that is closed at the result.
        foreach (var story in closing)
            story.status = StepStatus.IN_PROGRESS;
        if (
            request.is_suggestion == 1
            && closing.Count == 0
            && (stars > 0 || !Tutorials.IsPrologueOver(call))
            && Suggestions.AfterBattle(call, save.cards, stars, stage.is_boss == 1) is { } suggestion
        )
        {
            save.touch = StepStatus.IN_PROGRESS;
            answer.Add(new StartSuggestion { id = suggestion.suggestion_id });
            answer.Add(Suggestions.Begin(call, suggestion));
        }
        answer.Add(save.Record(call));
        answer.Add(Teams.Record(call));
        // Nothing comes between a chapter's last duel and its closing story.
        if (closing.Count == 0)
            answer.Add(Sales.Trigger(call, stars == 0 ? SaleType.GuerillaLose : SaleAfter(call, stage)));
        return answer;
    }

    /// <summary>The offer for who cannot dance such a duel again.</summary>
    static SaleType? SaleAfter(Call call, MasterBattleStage.List stage) =>
        call.Player.Get<Items>().Count(ItemId.Ap) < stage.cost_ap ? SaleType.GuerillaAp : null;

    static void Clear(Call call, Part part, int stars)
    {
        Parts.Clear(call, part.Id);
        var progress = call.Player.Get<Journey>().Touch(part.Id);
        Missions.Count(call, Deed.Star, stars - progress.star, () => progress.star = stars);
        Missions.Count(call, Deed.Win);
    }

    static Answer Retire(Call call)
    {
        var save = call.Player.Get<Journey>().Current;
        if (save.id == call.Read<QuestRetireBattleRequest>().part_id && save.battle == BattleStatus.IN_PROGRESS)
            save.battle = BattleStatus.END_LOSE;
        return new() { save.Record(call) };
    }

    /// <summary>Clears a mastered part several times without playing it.</summary>
    static Answer Quick(Call call)
    {
        var request = call.Read<QuestQuickBattleRequest>();
        var part = QuestMap.Get(call, request.part_id);
        var stage = StageOf(part);
        var count = request.count;
        var progress = call.Player.Get<Journey>()[part.Id];
        if (count is < 1 or > 99 || !progress.is_clear || progress.star < 2 || !QuestMap.IsOpen(call, part))
            throw new Refusal(AppStatus.Ignore, "this part cannot be cleared quickly");
        Tries.Use(call, part, count);
        Ap.Pay(call, stage.cost_ap * count);
        call.Player.Get<Journey>().RememberPlace(part);
        Missions.Count(call, Deed.Battle, count);
        Missions.Count(call, Deed.Win, count);
        var runs = Enumerable.Range(0, count).Select(_ => Reap(call, part, progress.star, [])).ToArray();
        return new()
        {
            Result(call, part, runs),
            Sales.Trigger(call, SaleAfter(call, stage)),
            Events.Record(call),
            Tries.Record(call, part),
        };
    }

    static BattleResult Result(Call call, Part part, BattleResult.List[] runs) =>
        new()
        {
            id = part.Id,
            code = part.Node.part_code,
            list = runs,
            campaign = CampaignRule.Of(call, part),
        };

    /// <summary>Gives the rewards of one battle and tells them.</summary>
    static BattleResult.List Reap(Call call, Part part, int stars, List<int> cards)
    {
        var rules = RulesOf(call);
        var user = call.Player.Get<User>();
        int Scaled(int perAp) =>
            (int)(
                (long)perAp
                * Math.Max(1, part.Stage!.cost_ap)
                * (part.Stage.is_boss == 1 ? rules.boss_percent : 100)
                / 100
                * rules.star_percent[stars]
                / 100
            );

        var campaigns = CampaignRule.Of(call, part);
        var money = Scaled(rules.MoneyPerAp(part)) * CampaignRule.Rate(campaigns, CampaignType.Money) / 100;
        var expRate = CampaignRule.Rate(campaigns, CampaignType.Exp);
        var rp = Scaled(rules.rp_per_ap) * expRate / 100;
        var vipRp = Subscription.BonusExp(call, rp);
        var exp = Scaled(rules.exp_per_ap) * expRate / 100;
        var drops = CampaignRule.Rate(campaigns, CampaignType.ItemDrop);
        var boostRate = Events.BoostRate(call, part.Quest.event_id);
        var cardRate = Events.SpecialRate(call, part.Quest.event_id);
        var rewards = new SortedDictionary<int, int>();
        var fromCards = new Dictionary<int, int>();
        if (money > 0)
            rewards[ItemId.Money] = money;
        foreach (var (drop, item) in rules.DropsOf(call.Game, part))
        {
            // A duel can outlast its event. Items won after it would not count as points.
            if (drop.of_event && !Events.IsRunning(call, part.Quest.event_id))
                continue;
            var count = 0;
            for (var star = 0; star < stars; star++)
                if (call.Game.Random.Next(100) < drop.percent)
                    count += call.Game.Random.Next(drop.min, drop.max + 1);
            // Most drop one at a time: what a campaign adds to them is the chance of another.
            count = (count * drops + call.Game.Random.Next(100)) / 100;
            if (drop.for_ap > 0)
                count = count * part.Stage!.cost_ap / drop.for_ap;
            if (stars > 0)
                count = Math.Max(count, part.Stage!.is_boss == 1 ? drop.least * 2 : drop.least);
            if (count == 0)
                continue;
            if (drop.of_event)
            {
                fromCards[item] = count * (cardRate - 100) / 100;
                count = count * boostRate / 100 + fromCards[item];
            }
            rewards[item] = rewards.GetValueOrDefault(item) + count;
        }

        foreach (var (item, count) in rewards)
            Rewards.GiveItem(call, item, count);
        Events.CountPoints(call, rewards);
        Growth.GainRp(call, rp + vipRp);
        var owned = call.Player.Get<Cards>();
        foreach (var card in cards.Select(id => owned.All.Find(card => card.row.card_id == id)).OfType<Card>())
        {
            CardCalls.GainExp(call, card, exp);
            if (stars > 0 && card.type == (int)CardType.Character)
                Bonds.Gain(call, call.Game.Tables.Card(card.type, card.row.card_id)!.chara_id, rules.bond_per_win);
        }
        return new()
        {
            hunt_boost_rate = boostRate,
            reward =
            [
                .. rewards.Select(reward => new BattleResult.List.Reward
                {
                    id = reward.Key,
                    count = reward.Value,
                    special_drop_count = fromCards.GetValueOrDefault(reward.Key),
                }),
            ],
            star = stars,
            reward_money = money,
            reward_rp = rp + vipRp,
            reward_exp = cards.Count == 0 ? 0 : exp,
            reward_rp_vip = vipRp,
        };
    }
}
