/*
 * Finds where an answer of the server and the stores that took it in disagree. The stores must
 * have taken the answer before its JSON and response type go to the public Compare, which checks
 * the names of the records against the type's fields and finds each row's counterpart through the
 * table of stores. The private Compare then descends through row and counterpart together down to
 * single values. A mismatch throws nothing: findings gather in the public collections over all
 * calls, for the caller to judge.
 */
namespace Tests.Client;

using System.Collections;
using System.Globalization;
using System.Text.Json;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.Tutorial;
using FriendStatus = KITRA.Network.Response.FriendStatus;

/// <summary>Holds an answer as it came over the line against what the stores then have.</summary>
sealed class StoreMirror
{
    /// <summary>Every record that feeds a store: the rows of one answer, each with what its store has of it.</summary>
    static readonly Dictionary<string, Func<JsonElement, IEnumerable<(JsonElement Row, object? Held)>>> stores = new()
    {
        ["item"] = Rows("id", id => ItemDataManager.items.Get(id)?.Data),
        ["fragment"] = Rows("item_id", id => CardDataManager.fragment.Get(id)?.fragment),
        ["chara_card"] = Rows("card_id", id => CardDataManager.chara.Get(id)?.charaCard),
        ["memory_card"] = Rows("card_id", id => CardDataManager.memory.Get(id)?.memoryCard),
        ["team"] = Rows("no", no => TeamDataManager.teamList.Find(x => x.team.no == no)?.team),
        ["character"] = Rows("id", id => CharacterManager.GetById(id)?.Data),
        ["collection"] = Rows("id", id => DressupCollectionManager.GetDataFromCharaID(id)?.Data),
        ["collection_set"] = Rows("id", id => DressupSetManager.GetData(id)?.Data),
        ["user"] = Rows("id", UserManager.Get),
        ["player"] = Rows("id", UserManager.Get),
        ["quest"] = Rows("id", id => QuestClearDataManager.GetQuest(MasterQuestDataManager.GetQuestCode(id))),
        ["part_save"] = Whole(PartSaveDataManager.Get),
        ["suggestion_save"] = Whole(SuggestionSaveDataManager.Get),
        ["start_suggestion"] = Whole(() => new StartSuggestion { id = SuggestionSaveDataManager.StartSuggestionID }),
        ["scenario_save"] = Rows("code", code => ScenarioSaveDataManager.GetByScenarioCode(code)),
        ["week_quest_map"] = Whole(() => WeekQuestMapDataManager.Data),
        ["ad"] = Whole(AdDataManager.Get),
        ["release_event"] = Rows("id", id => EventDataManager.GetByEventID(id)?.Data),
        ["event_icon"] = Rows("id", id => EventIconManager.GetIconData(id)?.Data),
        ["event_birth_day"] = Whole(UserBirthdayEventDataManager.Get),
        ["gacha"] = record =>
            List(record)
                .SelectMany(kind => kind.GetProperty("type_gacha").EnumerateArray())
                .Select(row => (row, (object?)GachaDataManager.gachaes.Get(row.GetProperty("id").GetInt32())?.Data)),
        ["shop"] = Rows("id", id => ShopDataManager.Get(id)?.Data),
        ["sale"] = Rows("sale_id", id => SaleDataManager.Get(id)?.Data),
        ["guerilla_sale"] = Rows("sale_id", id => GuerillaSaleDataManager.sales.Find(x => x.SaleId == id)?.Data),
        ["info"] = Rows("id", id => InfoDataManager.InfoDatas.Find(x => x.ID == id)?.Data),
        ["present"] = Rows("id", id => PresentDataManager.GetByID(id)?.Data),
        ["popup"] = Rows("id", id => PopupDataManager.Get(id)?.Data),
        ["toast"] = Rows("type", type => ToastDataManager.GetToast(type)),
        ["job"] = Rows("job_id", id => JobDataManager.GetJob(id)?.Data),
        ["job_result"] = Whole(() => JobDataManager.CurrentResult?.Data),
        ["movie"] = Rows("movie_id", id => MovieDataManager.Get(id)?.Data),
        ["phone"] = Whole(() => PhoneDataManager.Phone),
        ["chat"] = Whole(() => ChatDataManager.Chat),
        ["friend_status"] = Whole(() =>
            new FriendStatus { can_get_ap = FriendStatusManager.BadgeNum, request_count = FriendStatusManager.RequestCount }
        ),
        ["server_setting"] = Rows("id", id => ServerSettingManager.Get((ServerSettingType)id)),
        ["tutorial"] = record =>
            List(record)
                .Where(row => row.GetProperty("step").GetInt32() > 0)
                .Select(row =>
                    (
                        row,
                        (object?)(
                            TutorialManager.IsTutorial(
                                (TutorialType)row.GetProperty("type").GetInt32(),
                                row.GetProperty("step").GetInt32()
                            )
                                ? new Tutorial.List
                                {
                                    type = row.GetProperty("type").GetInt32(),
                                    step = row.GetProperty("step").GetInt32(),
                                }
                                : null
                        )
                    )
                ),
    };

    /// <summary>Records of which no row has been compared yet.</summary>
    public readonly SortedSet<string> Unseen = [.. stores.Keys];

    /// <summary>Where stores and answers differ.</summary>
    public readonly List<string> Differences = [];

    /// <summary>Names in answers that their record has no field for.</summary>
    public readonly SortedSet<string> Unknown = [];

    /// <summary>
    /// The type is that of the response, whose public fields must carry the JSON names exactly;
    /// path only labels the findings. A record with a field but no store is still searched for
    /// unknown names.
    /// </summary>
    public void Compare(string path, JsonElement answer, Type type)
    {
        foreach (var record in answer.EnumerateObject())
            if (type.GetField(record.Name) is not { } field)
            {
                // The server adds rows that changed to every answer; where the call has no place for them they are not needed.
                if (record.Name is not ("item" or "fragment" or "character" or "chara_card" or "memory_card" or "collection"))
                    Unknown.Add($"{path} {record.Name}");
            }
            else
            {
                FindUnknown(record.Value, field.FieldType, $"{path} {record.Name}");
                foreach (var (row, held) in stores.TryGetValue(record.Name, out var store) ? store(record.Value) : [])
                {
                    // Reached only with a row in hand, so an empty list leaves its record in
                    // Unseen, while a record taken by Whole counts at once.
                    Unseen.Remove(record.Name);
                    Compare($"{path} {record.Name}", row, held);
                }
            }
    }

    /// <summary>
    /// Goes by what was sent: fields that the store has beyond that are not looked at. The place
    /// grows on the way down, so a difference ends like team.chara_id_list[2].id.
    /// </summary>
    void Compare(string place, JsonElement sent, object? held)
    {
        switch (sent.ValueKind)
        {
            // A null says nothing about the value, so whatever the store has is accepted.
            case JsonValueKind.Null:
                return;
            case JsonValueKind.Object when held != null:
                // Names that the held object has no field for are passed over here; FindUnknown
                // has already listed those that the response type lacks.
                foreach (var value in sent.EnumerateObject())
                    if (held.GetType().GetField(value.Name) is { } field)
                        Compare($"{place}.{value.Name}", value.Value, field.GetValue(held));
                return;
            // Compared by position, so the same elements in another order are differences. With
            // unequal counts this case doesn't apply, and the default reports the whole array
            // once.
            case JsonValueKind.Array when held is IList rows && rows.Count == sent.GetArrayLength():
                foreach (var (at, value) in sent.EnumerateArray().Index())
                    Compare($"{place}[{at}]", value, rows[at]);
                return;
            // An empty array and no array at all count as the same.
            case JsonValueKind.Array when held == null && sent.GetArrayLength() == 0:
                return;
            // Single values are compared as text, so the string "5" matches the number 5. An
            // object or a filled array without a counterpart ends here too: null turns into empty
            // text, which its JSON never equals. For the same reason an empty string that was sent
            // matches null.
            default:
                var text = sent.ToString();
                // Floats get a second chance, as their text may differ: 1.50 is sent, 1.5 is held,
                // and the parsed values lie within 0.001. Other types, double included, must match
                // to the letter.
                if (
                    Convert.ToString(held, CultureInfo.InvariantCulture) is not { } own
                    || own != text
                        && !(
                            held is float number
                            && double.Parse(text, CultureInfo.InvariantCulture) is var exact
                            && Math.Abs(exact - number) < 0.001
                        )
                )
                    Differences.Add($"{place}: {text} was sent, {held ?? "nothing"} is there");
                return;
        }
    }

    /// <summary>
    /// Walks the JSON along the declared types, not the held objects, so it also covers records
    /// without a store.
    /// </summary>
    void FindUnknown(JsonElement json, Type type, string path)
    {
        // Response types have to declare lists as arrays, as GetElementType gives null for a List.
        // The rows share one path without an index, so a name unknown in fifty rows is noted once.
        if (json.ValueKind == JsonValueKind.Array)
            foreach (var row in json.EnumerateArray())
                FindUnknown(row, type.GetElementType()!, path);
        if (json.ValueKind != JsonValueKind.Object)
            return;
        // Below an unknown name the search stops, for there is no type to go on with.
        foreach (var value in json.EnumerateObject())
            if (type.GetField(value.Name) is { } field)
                FindUnknown(value.Value, field.FieldType, $"{path}.{value.Name}");
            else
                Unknown.Add($"{path}.{value.Name}");
    }

    /// <summary>
    /// A record without a list, or with null for it, has no rows and so no differences.
    /// </summary>
    static IEnumerable<JsonElement> List(JsonElement record) =>
        record.TryGetProperty("list", out var list) && list.ValueKind == JsonValueKind.Array ? list.EnumerateArray() : [];

    /// <summary>
    /// Nothing is looked up until Compare walks the rows, so find sees the stores as they are then.
    /// A row without the key throws; a row that the store lacks comes with null and shows up as a
    /// difference.
    /// </summary>
    static Func<JsonElement, IEnumerable<(JsonElement, object?)>> Rows(string key, Func<int, object?> find) =>
        record => List(record).Select(row => (row, find(row.GetProperty(key).GetInt32())));

    /// <summary>
    /// For records whose key is text, such as scenario_save; the compiler chooses between the two
    /// by what the lambda does with its argument.
    /// </summary>
    static Func<JsonElement, IEnumerable<(JsonElement, object?)>> Rows(string key, Func<string, object?> find) =>
        record => List(record).Select(row => (row, find(row.GetProperty(key).GetString()!)));

    /// <summary>
    /// Takes a function rather than the object, because the table is built only once and the store
    /// has to be read anew for each answer.
    /// </summary>
    static Func<JsonElement, IEnumerable<(JsonElement, object?)>> Whole(Func<object?> held) => record => [(record, held())];
}
