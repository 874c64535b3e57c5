using System.Security.Cryptography;

namespace GameServer;

/// <summary>Makes accounts.</summary>
static class Accounts
{
    // No letters or digits that look alike: players read these codes to each other.
    const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";
    const int MainCharacter = 1;

    public static string NewCode(int length) => RandomNumberGenerator.GetString(CodeLetters, length);

    /// <summary>Makes the account of a device; the call then acts for its player.</summary>
    public static void Create(Call call, string device)
    {
        var code = NewCode(9);
        call.Database.Run("INSERT INTO player (friend_code, created, last_login) VALUES ($1, $2, $2)", code, call.Now.UtcTicks);
        var id = call.Database.One<int>("SELECT last_insert_rowid()");
        call.Database.Run("UPDATE device SET player = $1 WHERE auth = $2", id, device);
        Takeovers.Create(call, id);
        call.Player = new Player(call.Database, id);

        var rule = call.Game.Rules.Get<Dictionary<string, StartRule>>("start")[call.Game.Options.Profile];
        var user = call.Player.Get<User>();
        user.id = id;
        user.friend_code = code;
        user.create_datetime = Wire.Date(call.Now);
        user.name = rule.name.en == "" ? "" : rule.name.For(call);
        (user.max_friend, user.max_friend_ap) = (50, 30);
        (_, user.max_ap) = Growth.PlayerLevel(call.Game, 0);
        Growth.GainRp(call, rule.rp);
        call.Player.Get<Items>().Set(ItemId.Ap, user.max_ap);
        foreach (var item in rule.items)
            if (item.For(call.Game) is var reward && (item.item_id > 0 || reward.item_id != ItemId.Money))
                Rewards.Give(call, reward);
        foreach (var (type, step) in rule.tutorials)
            call.Player.Get<Tutorials>().Steps[type] = step;
        if (rule.tutorials.Count > 0)
        {
            (user.is_term_view, user.is_privacy_policy_view) = (1, 1);
            call.Player.Get<UserConfig>().Values[6] = 1;
        }
        foreach (var gift in rule.presents)
            Presents.Send(call, gift.title, gift.message, gift.reward.For(call.Game));
        Dress(call, user);
        GiveCards(call, rule);
        PlayThrough(call, rule);
    }

    /// <summary>Everyone wears something from the start, and the first of the cast stands on the home screen.</summary>
    static void Dress(Call call, User user)
    {
        var wardrobe = call.Player.Get<Wardrobe>();
        var free = call.Game.Tables.All<CollectionMaster>().FindAll(entry => entry.card_id == 0);
        foreach (var character in call.Game.Tables.All<CharacterMaster>())
        foreach (var type in new[] { CollectionType.Costume, CollectionType.Image, CollectionType.Bgm })
            if (free.Find(entry => entry.collection_type == type && Wardrobe.IsFor(entry, character.character_id)) is { } first)
            {
                Wardrobe.Give(call, first.collection_id);
                wardrobe.Wear(character.character_id, type, first.collection_id);
            }
        foreach (
            var entry in free.FindAll(entry =>
                entry.collection_type is CollectionType.Image or CollectionType.Bgm or CollectionType.Icon or CollectionType.Voice
            )
        )
            Wardrobe.Give(call, entry.collection_id);
        user.set_icon_collection_id = free.Find(entry => entry.collection_type == CollectionType.Icon)?.collection_id ?? 0;
        user.set_frame_collection_id = Profile.NoFrame;
        user.set_character_id = (
            call.Game.Tables.All<CharacterMaster>().Find(character => character.type == MainCharacter)
            ?? call.Game.Tables.All<CharacterMaster>().FirstOrDefault()
        )?.character_id
            ?? 0;
    }

    static void GiveCards(Call call, StartRule rule)
    {
        void Give(int type, IEnumerable<CardMaster> cards, int count)
        {
            // One of each character before a second of anyone, the best first.
            var chosen = cards
                .Where(card => card.rarity <= rule.top_rarity && card.event_id == 0 && card.chara_id > 0)
                .GroupBy(card => card.chara_id)
                .SelectMany(group => group.OrderByDescending(card => card.rarity).Index())
                .OrderBy(card => card.Index)
                .ThenBy(card => card.Item.card_id)
                .Take(count)
                .ToList();
            foreach (var (_, card) in chosen)
                Rewards.GiveCard(call, type, card.card_id, rule.card_level);
        }
        Give(CardType.Character, call.Game.Tables.All<CharaCardMaster>(), rule.chara_cards);
        Give(CardType.Memory, call.Game.Tables.All<MemoryCardMaster>(), rule.memory_cards);

        List<int> Slots(int type) =>
            [
                .. call
                    .Player.Get<Cards>()
                    .All.Where(card => card.type == type)
                    .Select(card => card.row.card_id)
                    .Concat([0, 0, 0])
                    .Take(Teams.Slots),
            ];
        call.Player.Get<Teams>().All[1] = new() { chara = Slots(CardType.Character), memory = Slots(CardType.Memory) };
    }

    /// <summary>Leaves the traces of a player who has come some way: cleared parts, read stories, bonds.</summary>
    static void PlayThrough(Call call, StartRule rule)
    {
        var journey = call.Player.Get<Journey>();
        for (var i = 0; i < rule.clear_parts; i++)
        {
            var next = QuestMap
                .All(call.Game)
                .Values.FirstOrDefault(part => part.IsMain && !journey.IsCleared(part.Id) && QuestMap.IsOpen(call, part));
            if (next == null)
                break;
            var progress = journey.Touch(next.Id);
            (progress.is_play, progress.is_clear, progress.star) = (true, true, next.Stage == null ? 0 : 3);
            (journey.LastNormal, journey.LastByMap[next.MapKey]) = (next.Id, next.Id);
            foreach (var story in next.Node.scenario)
                call.Player.Get<Stories>().Touch(story.id).clear = true;
        }
        if (rule.bond == 0)
            return;
        foreach (var character in call.Game.Tables.All<CharacterMaster>())
            Bonds.Gain(call, character.character_id, rule.bond);
    }
}
