namespace GameServer;

/// <summary>What the characters wear, and who stands on the home screen.</summary>
static class Dressup
{
    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["character/getCollection"] = call =>
            new() { call.Player.Get<Wardrobe>().Record(call.Game), call.Player.Get<Bonds>().Record() };
        routes["character/setCollection"] = call =>
        {
            var request = call.Read<CharacterSetCollectionRequest>();
            Wear(call, call.Game.Tables.Get<MasterCharacter.List>(request.character_id).character_id, request.collection_id);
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
        wardrobe.Wear(character, entry.Type, collection);
    }

    static Answer SetCharacter(Call call)
    {
        var request = call.Read<CharacterSetCharacterRequest>();
        var character = call.Game.Tables.Get<MasterCharacter.List>(request.character_id).character_id;
        foreach (var entry in request.collection.Where(entry => entry.id > 0))
            Wear(call, character, entry.id);
        call.Player.Get<User>().set_character_id = character;
        return [];
    }

    static Answer See(Call call)
    {
        var wardrobe = call.Player.Get<Wardrobe>();
        var request = call.Read<CharacterSelectCollectionRequest>();
        foreach (var id in request.collection.Select(entry => entry.id).Append(request.collection_id))
        {
            if (call.Game.Tables.Find<MasterCollection.List>(id) != null)
                wardrobe.See(id);
            if (Calls.IsCall(call, id))
                Talks.Ring(call);
        }
        return [];
    }
}
