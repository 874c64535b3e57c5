namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>Dress-up entries, icons, frames, calls and chats that the player has, and what is in use.</summary>
sealed class Wardrobe
{
    public SortedDictionary<int, Entry> Owned { get; set; } = [];

    /// <summary>What each character wears: character, then kind of entry, then entry.</summary>
    public SortedDictionary<int, SortedDictionary<int, int>> Worn { get; set; } = [];

    /// <summary>Calls and other entries the player has looked at before owning them.</summary>
    public SortedSet<int> Seen { get; set; } = [];

    /// <summary>Something came or was put on since the client last heard of the whole wardrobe.</summary>
    public bool IsNews { get; set; }

    [JsonIgnore]
    public HashSet<int> Touched { get; } = [];

    public bool Has(int collection) => Owned.ContainsKey(collection);

    public static void Give(Call call, int collection)
    {
        var wardrobe = call.Player.Get<Wardrobe>();
        if (call.Game.Tables.Find<MasterCollection.List>(collection) == null || wardrobe.Has(collection))
            return;
        wardrobe.Owned[collection] = new Entry { got = Wire.Date(call.Now) };
        wardrobe.Touch(collection);
        if (
            call.Game.Tables.Get<MasterCollection.List>(collection).Type
            is CollectionType.Costume
                or CollectionType.Image
                or CollectionType.Bgm
        )
            call.Notices.Add(ToastType.Collection);
    }

    /// <summary>A still, moving or not, takes the place of the character until a costume or background is chosen again.</summary>
    public void Wear(int character, CollectionType type, int collection)
    {
        if (!Worn.TryGetValue(character, out var worn))
        {
            worn = [];
            Worn[character] = worn;
        }
        if (type is CollectionType.Costume or CollectionType.Image)
            worn.Remove((int)CollectionType.MovieStill);
        worn[(int)(type == CollectionType.Still ? CollectionType.MovieStill : type)] = collection;
        Touch(collection);
    }

    /// <summary>The answer then carries the wardrobe, as an earlier one may have brought the entry back as new.</summary>
    public void See(int collection)
    {
        Seen.Add(collection);
        if (!Owned.TryGetValue(collection, out var entry) || entry.seen == 1)
            return;
        entry.seen = 1;
        Touch(collection);
    }

    void Touch(int collection) => IsNews = Touched.Add(collection) || IsNews;

    public int WornBy(int character, CollectionType type) =>
        Worn.TryGetValue(character, out var worn) ? worn.GetValueOrDefault((int)type) : 0;

    /// <summary>A row for each student with every entry made for it, owned or not.</summary>
    public Collection Record(Game game) =>
        new()
        {
            list =
            [
                .. game
                    .Tables.All<MasterCharacter.List>()
                    .Where(character => character.IsStudent)
                    .Select(character => RowOf(character.character_id, Made(game)[character.character_id])),
            ],
        };

    Collection.List RowOf(int character, ILookup<CollectionType, MasterCollection.List> entries)
    {
        T[] Of<T>(CollectionType type, params IEnumerable<MasterCollection.List> more)
            where T : Collection.List.Thing, new() =>
            [
                .. entries[type]
                    .Concat(more)
                    .Select(entry => new T
                    {
                        id = entry.collection_id,
                        is_get = Has(entry.collection_id) ? 1 : 0,
                        is_set = WornBy(character, type) == entry.collection_id ? 1 : 0,
                        is_view = Owned.GetValueOrDefault(entry.collection_id)?.seen ?? 0,
                    }),
            ];
        return new()
        {
            id = character,
            costume_list = Of<Collection.List.CostumeList>(CollectionType.Costume),
            home_image_list = Of<Collection.List.HomeImageList>(CollectionType.Image),
            home_bgm_list = Of<Collection.List.HomeBgmList>(CollectionType.Bgm),
            voice_list = Of<Collection.List.VoiceList>(CollectionType.Voice),
            movie_still_list = Of<Collection.List.MovieStillList>(CollectionType.MovieStill, entries[CollectionType.Still]),
        };
    }

    /// <summary>What is made for each character, by kind.</summary>
    static Dictionary<int, ILookup<CollectionType, MasterCollection.List>> Made(Game game) =>
        game.Remember(() =>
            game
                .Tables.All<MasterCharacter.List>()
                .GroupBy(character => character.character_id)
                .ToDictionary(
                    group => group.Key,
                    group =>
                        game.Tables.All<MasterCollection.List>()
                            .Where(entry => IsFor(entry, group.Key))
                            .ToLookup(entry => entry.Type)
                )
        );

    /// <summary>Backgrounds and music suit everyone; the rest belongs to the characters it names.</summary>
    public static bool IsFor(MasterCollection.List entry, int character) =>
        entry.Type is CollectionType.Image or CollectionType.Bgm || entry.characters.Any(one => one.chara_id == character);

    /// <summary>What each character has on, for the home screen.</summary>
    public CollectionSet SetRecord() =>
        new()
        {
            list =
            [
                .. Worn.Select(worn => new CollectionSet.List
                {
                    id = worn.Key,
                    set_costume_id = worn.Value.GetValueOrDefault((int)CollectionType.Costume),
                    set_home_image_id = worn.Value.GetValueOrDefault((int)CollectionType.Image),
                    set_home_bgm_id = worn.Value.GetValueOrDefault((int)CollectionType.Bgm),
                    set_movie_still_id = worn.Value.GetValueOrDefault((int)CollectionType.MovieStill),
                }),
            ],
        };

    public sealed class Entry
    {
        public string got = "";
        public int seen;
    }
}
