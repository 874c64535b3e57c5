namespace KITRA.SceneTouch;

using KITRA.SceneTouch.Loader;

/// <summary>How each of the character's suggestions begins: its opening words, and whether a high five is offered.</summary>
public sealed class SuggestionDataManager : BehaviourSingleton<SuggestionDataManager>
{
    public readonly record struct Opening(bool IsHighTouch, bool Right, bool Left, string WordsId);

    readonly Dictionary<int, string> suggestionNameTable = [];
    readonly Dictionary<int, Opening> suggestionTable = [];

    public static Dictionary<int, string> SuggestionNameTable => Instance.suggestionNameTable;
    public static Dictionary<int, Opening> SuggestionTable => Instance.suggestionTable;

    /// <summary>The opening of the suggestion that is being played.</summary>
    public static Opening Current =>
        SuggestionTable.GetValueOrDefault(SceneTouch.SuggestionCode, new(false, false, false, "Dummy"));

    public static bool IsHighTouchCollision() => Current.IsHighTouch;

    public static void Initialize()
    {
        SuggestionTable.Clear();
        TableRows.Read(AllCSVLoad.GetCSVDataFromChara(AllCSVLoad.InCharaCSVType.SUGGESTION_REQUIRE), row =>
        {
            var isHighTouch = bool.Parse(row[1]);
            SuggestionTable.Add(
                TableRows.Code(row[0]),
                new(isHighTouch, isHighTouch && bool.Parse(row[2]), isHighTouch && bool.Parse(row[3]), row[4])
            );
        });
    }
}
