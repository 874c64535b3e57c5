namespace GameServer;

/// <summary>Gives a fresh account what its profile in start.json says.</summary>
static partial class Starter
{
    public static void Equip(Call call)
    {
        var rule = call.Game.Rules.Get<Dictionary<string, StartRule>>("start")[call.Game.Options.Profile];
        var user = call.Player.Get<User>();
        user.name = rule.name.For(call);
        if (Wire.Date(rule.birthday) is { } birthday)
        {
            user.birth_day = Wire.Date(birthday);
            user.birth_day_month = birthday.Month;
            user.birth_day_date = birthday.Day;
        }
        user.max_ap = Growth.PlayerLevel(call.Game, 0).MaxAp;
        Growth.GainRp(call, rule.rp);
        // The levels of a profile were not gained just now.
        Today.Of(call)[Sales.NewLevel] = 0;
        call.Player.Get<Items>().Set(ItemId.Ap, user.max_ap);
        foreach (var (type, step) in rule.tutorials)
            call.Player.Get<Tutorials>().Steps[type] = step;
        if (Tutorials.IsPrologueOver(call))
        {
            Terms.Agree(call);
            call.Player.Get<UserConfig>().Values[UserConfig.TermsAgreed] = 1;
        }
        foreach (var gift in rule.presents.SelectMany(gift => Enumerable.Repeat(gift, gift.copies)))
            Presents.Send(call, gift.title, gift.message, gift.reward.For(call.Game), gift.hours);
        LoginBonuses.StampPast(call, rule.evenings);
        GiveItems(call, rule);
        Dress(call, user);
        GiveCards(call, rule);
        GiveCollections(call, rule);
        PlayThrough(call, rule);
        GiveEventPoints(call, rule);
        call.Player.Get<Missions>().Done[(int)Deed.Login] = Math.Max(0, rule.evenings - 1);
        foreach (var (deed, times) in rule.deeds)
            call.Player.Get<Missions>().Done[(int)Enum.Parse<Deed>(deed)] = times;
        Townsfolk.Introduce(call, rule.friends);
        Talks.KeepQuiet(call);
        if (!Tutorials.IsPrologueOver(call))
            KnowTheHouse(call);
    }

    /// <summary>To somebody who begins, everything is new. Only what comes later is marked as news.</summary>
    static void KnowTheHouse(Call call)
    {
        call.Player.Get<Shops>()
            .Viewed.UnionWith(Shops.All(call).Where(lineup => Shops.IsOffered(call, lineup)).Select(lineup => lineup.lineup_id));
        call.Player.Get<Movies>().List(call);
        Revivals.KnowAll(call);
        var wardrobe = call.Player.Get<Wardrobe>();
        foreach (var collection in wardrobe.Owned.Keys.ToList())
            wardrobe.See(collection);
        foreach (var card in call.Player.Get<Cards>().All)
            card.row.new_flag = 0;
    }

    /// <summary>Every account has a bond with each character and all its teams, also one made before a character joined.</summary>
    public static void Complete(Call call)
    {
        var bonds = call.Player.Get<Bonds>();
        foreach (var character in call.Game.Tables.All<MasterCharacter.List>())
            bonds.All.TryAdd(character.character_id, bonds[character.character_id]);
        for (var no = 1; no <= Teams.Count; no++)
            call.Player.Get<Teams>()
                .All.TryAdd(no, new() { chara = [.. new int[Teams.Slots]], memory = [.. new int[Teams.Slots]] });
    }

    static void GiveItems(Call call, StartRule rule)
    {
        foreach (var item in rule.items)
            if (item.For(call.Game) is var reward && (item.item_id > 0 || reward.item_id != ItemId.Money))
                Rewards.Give(call, reward);
        foreach (var item in call.Game.Tables.All<MasterItem.List>())
            if (rule.each_of_type.TryGetValue(item.item_type, out var count))
                Rewards.GiveItem(call, item.item_id, count);
    }

    static void GiveEventPoints(Call call, StartRule rule)
    {
        if (rule.event_points == 0)
            return;
        // Whoever has points was there on the days before.
        var known = call
            .Game.Tables.All<MasterEvent.List>()
            .Where(row => Events.IsInTime(call, row) && !Events.BeginsNow(call, row));
        Programme.KnowOpenings(call, known.Select(row => row.id));
        foreach (var item in call.Game.Tables.All<MasterEventItem.List>().Where(item => Events.IsRunning(call, item.event_id)))
        {
            Rewards.GiveItem(call, item.item_id, rule.event_points);
            Events.CountPoints(call, [new(item.item_id, rule.event_points)]);
        }
    }

    /// <summary>Everyone wears something from the start, and the first of the cast stands on the home screen.</summary>
    static void Dress(Call call, User user)
    {
        var wardrobe = call.Player.Get<Wardrobe>();
        var free = call.Game.Tables.All<MasterCollection.List>().FindAll(entry => entry.card_id == 0);
        foreach (var character in call.Game.Tables.All<MasterCharacter.List>())
        foreach (var type in new[] { CollectionType.Costume, CollectionType.Image, CollectionType.Bgm })
            if (free.Find(entry => entry.Type == type && Wardrobe.IsFor(entry, character.character_id)) is { } first)
            {
                Wardrobe.Give(call, first.collection_id);
                wardrobe.Wear(character.character_id, type, first.collection_id);
                wardrobe.See(first.collection_id);
            }
        foreach (
            var entry in free.FindAll(entry =>
                entry.Type is CollectionType.Image or CollectionType.Bgm or CollectionType.Icon or CollectionType.Voice
            )
        )
            Wardrobe.Give(call, entry.collection_id);
        user.set_icon_collection_id = free.Find(entry => entry.Type == CollectionType.Icon)?.collection_id ?? 0;
        user.set_character_id = (
            call.Game.Tables.All<MasterCharacter.List>().Find(character => character.IsStudent)
            ?? call.Game.Tables.All<MasterCharacter.List>().FirstOrDefault()
        )?.character_id
            ?? 0;
    }

    /// <summary>Leaves the traces of a player who has come some way: cleared parts, read stories, bonds.</summary>
    static void PlayThrough(Call call, StartRule rule)
    {
        var journey = call.Player.Get<Journey>();
        var lastChapter = QuestMap.All(call.Game).Values.Where(part => part.IsMain).Max(part => (int?)part.Chapter.no);
        for (var i = 0; i < rule.clear_parts; i++)
        {
            var next = QuestMap
                .All(call.Game)
                .Values.FirstOrDefault(part => part.IsMain && !journey.IsCleared(part.Id) && QuestMap.IsOpen(call, part));
            if (next == null)
                break;
            var progress = journey.Touch(next.Id);
            progress.is_play = true;
            progress.is_clear = true;
            progress.star = next.Stage == null ? 0 : 3;
            journey.RememberPlace(next);
            // Keys are paid on the way, except in the last chapter: even a veteran has one lock left to open.
            var locked = next.Mode.part.FirstOrDefault(node => node.IsUnlockItem && node.Before.Contains(next.Id));
            if (locked != null && next.Chapter.no < lastChapter && i + 1 < rule.clear_parts)
                journey.Touch(locked.id).is_item_unlock = true;
            foreach (var story in next.Node.scenario)
                call.Player.Get<Stories>().Touch(story.id).clear = true;
        }
        if (rule.bond == 0)
            return;
        foreach (var character in call.Game.Tables.All<MasterCharacter.List>())
            Bonds.Gain(call, character.character_id, rule.bond);
    }
}
