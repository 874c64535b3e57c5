namespace KITRA.SceneBirthday.EmoteChara;

/// <summary>What each character says and does on the birthday, in the player's language.</summary>
public sealed class CharaActionDataManager
{
    const int EnglishSlot = 1;

    sealed record CharaAction(string Motion, string[] Words, string[] Voices);

    readonly Dictionary<int, CharaAction> characterActionsTable = [];

    /// <param name="rows">The first names the columns. Of two rows for one character the later counts.</param>
    public CharaActionDataManager(List<string[]> rows, LanguageId language)
    {
        if (rows is not [var names, ..])
            return;
        int[] firstLines =
        [
            .. names.Index().Where(column => column.Item.Contains("セリフテキスト1")).Select(column => column.Index),
        ];
        var slot = (int)language <= firstLines.Length ? (int)language - 1 : EnglishSlot;
        var line = firstLines.ElementAtOrDefault(slot);
        foreach (var row in rows.Skip(1))
        {
            string At(int column) => row.ElementAtOrDefault(column) ?? "";
            string Cell(string name) => At(Array.IndexOf(names, name));
            var id = int.TryParse(Cell("キャラクターID"), out var number) ? number : 0;
            characterActionsTable[id] = new(
                Cell("モーションセットID"),
                Filled(At(line), At(line + 1)),
                Filled(Cell("ボイス1"), Cell("ボイス2"))
            );
        }
    }

    public IEnumerable<int> CharaIDs => characterActionsTable.Keys;

    public string MotionSetID(int charaID) => characterActionsTable[charaID].Motion;

    public string[] Words(int charaID) => characterActionsTable[charaID].Words;

    public string[] VoicePath(int charaID) => characterActionsTable[charaID].Voices;

    static string[] Filled(params string[] cells) => Array.FindAll(cells, cell => cell != "");
}
