namespace KITRA.SceneTouch.ReAction;

using KITRA.SceneTouch.Character;
using static ReActionDataManager;

/// <summary>What a character says, with the voice of each text and the motions: facial, action, posture and arms.</summary>
public sealed record WordsAndMotions(string[] words, string[] voicePaths, string[] motions)
{
    public static readonly WordsAndMotions None = new([], [], []);

    public bool HasWords => words is [not "", ..];
}

/// <summary>The character's answer to one action.</summary>
public sealed record ReActionInfo(ReactionResult reActionResult, WordsAndMotions speech)
{
    public static readonly ReActionInfo None = new(ReactionResult.NONE, WordsAndMotions.None);

    public string wordID { get; init; } = "";

    /// <summary>Empty if the character gives nothing back.</summary>
    public string returnPresentID { get; init; } = "";
    public WordsAndMotions returnPresentSpeech { get; init; } = WordsAndMotions.None;
}

/// <summary>
/// Chooses the reaction to an action. The same action at the same mood always has the same result; its words change once
/// within a visit, if there are others for it.
/// </summary>
public sealed class ReActionSystem : BehaviourSingleton<ReActionSystem>
{
    /// <summary>How well a visit to a character went.</summary>
    public enum InputTableType
    {
        NONE = -1,
        BAD,
        NORMAL,
        GOOD,
        VERYGOOD,
    }

    /// <summary>Before the ID of other words for the same action.</summary>
    const string OtherWords = "other_";

    readonly HashSet<string> said = [];
    InputTableType nowInputTableType = InputTableType.NORMAL;

    public static InputTableType NowInputTableType => Instance.nowInputTableType;

    public static InputTableType DecideInputTableType(int totalRelationPoint) =>
        totalRelationPoint switch
        {
            >= 40 => InputTableType.VERYGOOD,
            >= 20 => InputTableType.GOOD,
            >= 0 => InputTableType.NORMAL,
            _ => InputTableType.BAD,
        };

    public static void UpdateCharacterReactionTable_Input() =>
        Instance.nowInputTableType = DecideInputTableType(TouchSystem.TotalRelationPoint);

    public static string GetFacialPath(InputAllInfo info) => GetReAction(info).speech.motions.FirstOrDefault() ?? "";

    public static int GetRelationPoint(InputAllInfo info) =>
        TouchCharacter.GetUpeerRelationValue(GetReAction(info).reActionResult);

    public static ReActionInfo GetReAction(InputAllInfo info)
    {
        if (FindRow(info) is not { reActionResult: not ReactionResult.NONE } row)
            return ReActionInfo.None;
        var wordID = Unsaid(row.wordID);
        if (GetWordsAndMotions(wordID) is not { } speech)
            return ReActionInfo.None;
        var reaction = new ReActionInfo(row.reActionResult, speech) { wordID = wordID };
        if (row.returnPresentID == "")
            return reaction;
        return reaction with
        {
            returnPresentID = row.returnPresentID,
            returnPresentSpeech = GetWordsAndMotions(row.wordID_returnPresent) ?? WordsAndMotions.None,
        };
    }

    /// <summary>The visit's next answer finds other words.</summary>
    public static void MarkSaid(ReActionInfo reaction) => Instance.said.Add(reaction.wordID);

    /// <summary>Two treats that are liked equally would otherwise bring the same words.</summary>
    static string Unsaid(string wordID)
    {
        var other = wordID.StartsWith(OtherWords, StringComparison.Ordinal) ? wordID[OtherWords.Length..] : OtherWords + wordID;
        var said = Instance.said;
        return said.Contains(wordID) && !said.Contains(other) && GetCharacterWordsAndMotions().ContainsKey(other)
            ? other
            : wordID;
    }

    public static ReActionInfo GetReturnPresentAction() =>
        new(ReactionResult.GOOD, TouchSystem.Character?.ReturnPresent?.speech ?? WordsAndMotions.None);

    public static ReActionInfo GetEndReAction(string word_ID) =>
        GetWordsAndMotions(word_ID) is { } speech ? new(ReactionResult.GOOD, speech) : ReActionInfo.None;

    static ReActionRow? FindRow(InputAllInfo info)
    {
        if (info.itemSpecialType >= 1)
            return Find(GetCharacterReactionTable_SpecialItem(), info.itemCode);
        if (info.itemType >= (int)Network.ReactionItemType.EventFood)
            return FindForItem(GetCharacterReactionTable_EventItem(), info);
        if (info.touchedCharaPartType == CharaPartType.HIGHTOUCH)
            return Find(GetCharacterReactionTable_HighTouch(), (info.touchedCharaPartType, info.inputType));
        if (info.inputType == InputType.USE_ITEM)
            return FindForItem(GetCharacterReactionTable_Item(), info);
        return Find(GetCharacterReactionTable_Input(NowInputTableType), (info.touchedCharaPartType, info.inputType));
    }

    static ReActionRow? FindForItem(Dictionary<(int, ItemPreference), ReActionRow> table, InputAllInfo info)
    {
        if (TouchSystem.PreferenceFor(info.itemCode) is { } preference)
            return Find(table, (info.itemType, preference));
        if (table.Count > 0)
            SceneTouch.Instance?.CreateErrorModal($"there is no preference for {info.itemCode}");
        return null;
    }

    /// <summary>Null if the words are not in the table.</summary>
    public static WordsAndMotions? GetWordsAndMotions(string wordID)
    {
        if (Find(GetCharacterWordsAndMotions(), wordID) is not { } row)
            return null;
        var set = MotionPathManager.GetMotionPathFromCharaID(SceneTouch.CharaID, row.motionSetID) ?? new();
        return new(row.words, row.voices, [set.fecialPath, set.actionPath, set.posturePath, set.armPattern]);
    }

    /// <summary>An empty table has no answer; a missing key in any other is an error.</summary>
    static TRow? Find<TKey, TRow>(Dictionary<TKey, TRow> table, TKey key)
        where TKey : notnull
        where TRow : class
    {
        if (!table.TryGetValue(key, out var row) && table.Count > 0)
            SceneTouch.Instance?.CreateErrorModal($"no table has a row for {key}");
        return row;
    }
}
