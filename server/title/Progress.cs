namespace GameServer;

using System.Text.Json.Serialization;

/// <summary>Tutorial steps by type. Any call may bring one in its header.</summary>
sealed class Tutorials
{
    public const int Last = (int)TutorialType.BattleSkip;
    const int Prologue = 1,
        QuestLesson = 2,
        LessonEnd = 19,
        FirstDuel = 13,
        FirstVisit = 14,
        PrologueEnd = 18;

    /// <summary>The steps of the opening road by which each of its three stories is over.</summary>
    static readonly int[] openingStoriesOver = [3, 7, 10];

    public SortedDictionary<int, int> Steps { get; set; } = [];

    public Tutorial Record() =>
        new() { list = [.. Steps.Select(step => new Tutorial.List { type = step.Key, step = step.Value })] };

    /// <summary>The opening road ends at step 19; much of the game waits for it.</summary>
    public static bool IsPrologueOver(Call call) => call.Player.Get<Tutorials>().Steps.GetValueOrDefault(Prologue) > PrologueEnd;

    /// <summary>
    /// From then on home has all icons, and the game gives notice of everything. The last step is taken before a duel, which
    /// has to be won, too.
    /// </summary>
    public static bool IsQuestLessonOver(Call call) =>
        IsPrologueOver(call)
        && call.Player.Get<Tutorials>().Steps.GetValueOrDefault(QuestLesson) == LessonEnd
        && Journey.HasClearedLessons(call);

    /// <summary>The call that ends the duel already carries the step of the visit after it.</summary>
    public static bool IsInFirstDuel(Call call) =>
        call.Player.Get<Tutorials>().Steps.GetValueOrDefault(Prologue) is FirstDuel or FirstVisit;

    public static void Take(Call call)
    {
        var type = call.Header.tutorial_type;
        var step = call.Header.tutorial_step;
        // Nobody goes back to the opening road and what is given away there.
        if (type == Prologue && step <= PrologueEnd && IsPrologueOver(call))
            return;
        if (type is > 0 and <= Last && step is >= 0 and <= 100)
            call.Player.Get<Tutorials>().Steps[type] = step;
        if (type == Prologue)
            Journey.PassOpening(call, openingStoriesOver.Count(over => step >= over));
    }
}

/// <summary>Settings that follow the player from device to device.</summary>
sealed class UserConfig
{
    public const int TermsAgreed = 6;
    const int LanguageKey = 1,
        WantsPushes = 3,
        ShowsYenPages = 7,
        Last = 8;

    public SortedDictionary<int, int> Values { get; set; } =
        new()
        {
            [LanguageKey] = (int)LanguageId.English,
            [WantsPushes] = 1,
            [TermsAgreed] = 0,
            [ShowsYenPages] = 1,
        };

    [JsonIgnore]
    public Language Language => Language.Of((LanguageId)Values.GetValueOrDefault(LanguageKey));

    public Response.UserConfig Record() =>
        new() { list = [.. Values.Select(entry => new Response.UserConfig.List { id = entry.Key, value = entry.Value })] };

    public void Take(Response.UserConfig.List[] entries)
    {
        foreach (var entry in entries)
            if (entry.id is > 0 and <= Last)
                Values[entry.id] = entry.value;
    }
}
