/*
 * Turns the raw rows held by AllCSVLoad into dictionaries from which ReActionSystem picks the
 * character's answer. Initialize empties and refills them, and must run after AllCSVLoad.Load. A
 * reaction row holds only the ID of its words; ReActionSystem looks that ID up in the words table
 * to get texts, voices and motions. A table that was not loaded leaves its dictionary empty, which
 * ReActionSystem takes as no answer, whereas a key missing from a filled one raises an error
 * dialog.
 */
namespace KITRA.SceneTouch.ReAction;

using KITRA.SceneTouch.Character;
using static KITRA.SceneTouch.Loader.AllCSVLoad;
using static KITRA.SceneTouch.Loader.TableRows;
using InputTableType = ReActionSystem.InputTableType;

/// <summary>What a table answers to an action. Only event and special items can name a present.</summary>
public sealed record ReActionRow(
    ReactionResult reActionResult,
    string wordID,
    string returnPresentID = "",
    string wordID_returnPresent = ""
);

/// <summary>Two texts in the player's language, their voices, and the motion set that goes with them.</summary>
public sealed record WordsRow(string[] words, string[] voices, string motionSetID);

/// <summary>The reaction tables of the present visit, by their keys.</summary>
public sealed class ReActionDataManager : BehaviourSingleton<ReActionDataManager>
{
    /// <summary>
    /// InputTableMax matches the moods BAD to VERYGOOD, numbered 0 to 3. EnglishColumn is an index
    /// into the list of text columns found in BuildWords, not a column of the table itself.
    /// </summary>
    const int InputTableMax = 4,
        EnglishColumn = 1;

    readonly Dictionary<(CharaPartType, InputType), ReActionRow>[] input =
    [
        .. Enumerable.Range(0, InputTableMax).Select(_ => new Dictionary<(CharaPartType, InputType), ReActionRow>()),
    ];
    readonly Dictionary<(CharaPartType, InputType), ReActionRow> highTouch = [];
    /// <summary>
    /// The number in the key is the item's type, not its ID, so items of one type that are liked
    /// equally share a row.
    /// </summary>
    readonly Dictionary<(int, ItemPreference), ReActionRow> item = [],
        eventItem = [];
    readonly Dictionary<string, ReActionRow> specialItem = [];
    readonly Dictionary<string, WordsRow> words = [];

    public static Dictionary<(CharaPartType, InputType), ReActionRow> GetCharacterReactionTable_Input(InputTableType type) =>
        Instance.input[(int)type];

    public static Dictionary<(CharaPartType, InputType), ReActionRow> GetCharacterReactionTable_HighTouch() => Instance.highTouch;

    public static Dictionary<(int, ItemPreference), ReActionRow> GetCharacterReactionTable_Item() => Instance.item;

    public static Dictionary<(int, ItemPreference), ReActionRow> GetCharacterReactionTable_EventItem() => Instance.eventItem;

    public static Dictionary<string, ReActionRow> GetCharacterReactionTable_SpecialItem() => Instance.specialItem;

    public static Dictionary<string, WordsRow> GetCharacterWordsAndMotions() => Instance.words;

    public static void Initialize() => Instance.Build();

    void Build()
    {
        // Without this, a second build would find its keys taken: Add would throw for them, and
        // the old rows would stay.
        foreach (var table in (System.Collections.IDictionary[])[.. input, highTouch, item, eventItem, specialItem, words])
            table.Clear();
        // The cells are mood, body part, input, result and words ID. An empty mood is read as
        // NONE, which is -1 and no valid index, so Read logs that row and skips it.
        Read(GetCSVDataFromSuggestion(InSuggestionCSVType.INPUT), row =>
            input[(int)Name<InputTableType>(row[0])].Add(Touch(row, 1), Reaction(row, 3))
        );
        Read(GetCSVDataFromSuggestion(InSuggestionCSVType.HIGH_TOUCH), row => highTouch.Add(Touch(row, 0), Reaction(row, 2)));
        Read(GetCSVDataFromSuggestion(InSuggestionCSVType.ITEM), row =>
        {
            // Unlike the other tables, this one passes over an unknown or empty preference and a
            // repeated key without a warning; the first row for a key stays.
            if (TryName<ItemPreference>(row[1], out var preference))
                item.TryAdd((int.Parse(row[0]), preference), Reaction(row, 2));
        });
        Read(GetCSVDataFromSuggestion(InSuggestionCSVType.SPECIAL_ITEM), row => specialItem.Add(row[0], WithPresent(row, 1)));
        Read(GetCSVDataFromChara(InCharaCSVType.EVENT_ITEM_REACTION), row =>
            eventItem.Add((int.Parse(row[0]), Name<ItemPreference>(row[1])), WithPresent(row, 2))
        );
        // Store keeps the first line of this table, so the column names arrive as row 0. The
        // pattern fails for a missing or empty table, and no words are built.
        if (GetCSVDataFromChara(InCharaCSVType.WORDS_AND_MOTIONS) is [var header, ..] rows)
            BuildWords(header, rows.Skip(1));
    }

    static (CharaPartType, InputType) Touch(string[] row, int at) => (Name<CharaPartType>(row[at]), Name<InputType>(row[at + 1]));

    static ReActionRow Reaction(string[] row, int at) => new(Name<ReactionResult>(row[at]), row[at + 1]);

    /// <summary>
    /// The four cells from at onwards must exist, even if empty, or the row is skipped. For a
    /// special item at is 1, so the present's ID is in cell 3 and its words ID in cell 4.
    /// </summary>
    static ReActionRow WithPresent(string[] row, int at) =>
        Reaction(row, at) with
        {
            returnPresentID = row[at + 2],
            wordID_returnPresent = row[at + 3],
        };

    void BuildWords(string[] header, IEnumerable<string[]> rows)
    {
        // Collects the position of each language's first text. With three such columns, a language
        // value of 3 picks index 2, while 5 gives index 4, which is too high, and falls back to
        // EnglishColumn.
        int[] languages = [.. Enumerable.Range(0, header.Length).Where(column => header[column].Contains("セリフテキスト1"))];
        var language = (int)SaveData.Language - 1;
        Read(rows, row =>
        {
            // For a name missing from the header IndexOf gives -1, so the access throws and Read
            // skips the row. Renaming one of these columns in the table would therefore leave no
            // words at all.
            string Cell(string name) => row[Array.IndexOf(header, name)];
            var text = languages[language < languages.Length ? language : EnglishColumn];
            // The second text has to stand directly to the right of the first, as it is found by
            // position and not by name.
            words.Add(
                Cell("セリフID"),
                new([row[text], row[text + 1]], [Cell("ボイス1"), Cell("ボイス2")], Cell("モーションセットID"))
            );
        });
    }
}
