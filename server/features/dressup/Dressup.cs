namespace GameServer;

/// <summary>What the characters wear, and who stands on the home screen.</summary>
static class Dressup
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["character/getCollection"] = call =>
            new()
            {
                ["collection"] = call.Player.Get<Wardrobe>().Record(call.Game),
                ["character"] = new { list = call.Player.Get<Bonds>().All.Values },
            };
        routes["character/setCollection"] = call =>
        {
            Wear(
                call,
                call.Game.Tables.Get<MasterCharacter.List>(call.Int("character_id")).character_id,
                call.Int("collection_id")
            );
            return [];
        };
        routes["character/setCharacter"] = SetCharacter;
        routes["character/selectCollection"] = See;
    }

    static void Wear(Call call, int character, int collection)
    {
        var wardrobe = call.Player.Get<Wardrobe>();
        var entry = call.Game.Tables.Get<MasterCollection.List>(collection);
        if (!wardrobe.Has(collection) || !Wardrobe.IsFor(entry, character))
            throw new Refusal(AppStatus.Ignore, $"entry {collection} cannot be worn");
        wardrobe.Wear(character, entry.collection_type, collection);
    }

    static Answer SetCharacter(Call call)
    {
        var character = call.Game.Tables.Get<MasterCharacter.List>(call.Int("character_id")).character_id;
        foreach (var id in call.List("collection").Select(entry => Call.Int(entry, "id")).Where(id => id > 0))
            Wear(call, character, id);
        call.Player.Get<User>().set_character_id = character;
        return [];
    }

    static Answer See(Call call)
    {
        var wardrobe = call.Player.Get<Wardrobe>();
        foreach (var id in call.List("collection").Select(entry => Call.Int(entry, "id")).Append(call.Int("collection_id")))
            if (call.Game.Tables.Find<MasterCollection.List>(id) != null)
                wardrobe.See(id);
        return [];
    }
}
