namespace KITRA.Debug;

using KITRA.Adv;
using KITRA.Chat.Room;
using KITRA.Phone;
using KITRA.SceneTouch.UI;

/// <summary>Reads one story, call or chat, gives every answer, and notes what a reader would trip over.</summary>
sealed class Proofreader
{
    readonly PlaySetting play;
    readonly Action<string>? savePicture;
    readonly bool everyPage;

    /// <summary>The rows of the answers given so far.</summary>
    readonly List<int> answered = [];
    readonly HashSet<string> groupings = [];
    readonly HashSet<TalkItem> bubbles = [];
    readonly List<string> problems = [];
    string lastPage = "";
    int pages;

    /// <summary>A second answer begins with the people of the first, which no player sees; this is the row where it ends.</summary>
    int endOfRepeat = -1;

    /// <param name="savePicture">Called with a name whenever the people or the place have changed, and of every sixth bubble.</param>
    /// <param name="everyPage">Calls it for each page and bubble instead.</param>
    public Proofreader(PlaySetting play, Action<string>? savePicture, bool everyPage)
    {
        this.play = play;
        this.savePicture = savePicture;
        this.everyPage = everyPage;
        // The stage clears a place that is taken, so a wrong cue shows as somebody vanishing.
        play.WillFirstCommand += () =>
            play.charaManager?.PushedOff += person =>
            {
                if (play.Player?.script?.Progress > endOfRepeat)
                    problems.Add($"after page {pages}: somebody takes the place of {person.CharaData.id}");
            };
    }

    public string Summary => $"{pages} pages, {answered.Count} answers";

    /// <summary>Complete once the play has ended.</summary>
    public List<string> Problems =>
        [
            .. problems,
            .. pages == 0 ? ["no page was shown"] : Array.Empty<string>(),
            .. play.IsFinished ? Array.Empty<string>() : ["it never ends"],
        ];

    /// <summary>Looks at what is new on the screen, then does the next thing a reader would.</summary>
    public IEnumerator ReadOn()
    {
        if (play.Player is not { script: { } script } player)
            yield break;
        if (player.CurrentSnsTalkVC is { } chat)
            ReadBubbles(chat);
        else if (NewPage() is var (box, label))
            ReadPage(player, box, label);

        if (Answers(player) is not { } answers)
        {
            if (PhoneManager.VC?.buttonAnswer is { IsActive: true } pickUp)
                yield return Drive.TapAt(new Shown().Centre(pickUp.Node));
            else
                yield return Drive.Key(play.IsChatEnd && player.CurrentSnsTalkVC != null ? "escape" : "space");
            yield break;
        }
        // They come back until each has been given.
        var row = script.Progress;
        var name = answers + (answered.Count(each => each == row) + 1);
        if (new Shown().Find(name) is not { } answer)
            yield break;
        if (answered.Contains(row))
            endOfRepeat = script.commands.FindIndex(row, each => each.commandName == "end_sel");
        yield return Wait.Seconds(.5f);
        yield return Wait.Until(() => InputSystem.Enabled && !Drive.IsTooSoon(new Shown().Centre(answer)));
        // A bond toast may be sliding in meanwhile.
        problems.AddRange(LayoutCheck.Problems().Where(problem => problem.Contains("/" + answers)));
        yield return Drive.TapAt(new Shown().Centre(answer));
        if (new Shown().Find("buttonSend") is { } send)
            yield return Drive.TapAt(new Shown().Centre(send));
        const float patience = 10;
        for (var end = Clock.RealTime + patience; answer.Exists() && answer.ActiveInTree && Clock.RealTime < end; )
            yield return null;
        answered.Add(row);
    }

    /// <summary>What the names of the answers on offer begin with; null while none is asked for.</summary>
    string? Answers(Main player)
    {
        static bool Offers(Node? list, string name) => list?.Find(name + "1", hidden: false) != null;
        if (player.CurrentSnsTalkVC is { } chat)
            return Offers(chat.inputForm.Node, "Reply") ? "Reply" : null;
        var view = PhoneManager.VC?.selectView ?? play.menuManager?.TextSelectView;
        return Offers(view?.Node, "Answer") ? "Answer" : null;
    }

    /// <summary>The page just typed to its end, in the story's box or on the call screen.</summary>
    (TouchMessageBoxUI Box, Text Label)? NewPage()
    {
        var call = PhoneManager.VC;
        foreach (
            var box in new[]
            {
                call?.messagePartner.messageBox,
                call?.messageMine.messageBox,
                call?.messageNarration.messageBox,
                play.messageBox,
            }
        )
            // Searching the whole screen costs more than the game's frame, so it is done only for new words.
            if (
                box is { IsActive: true, IsPlayMessage: false, MessageLabel: { Value.Length: > 0 } label }
                && label.Value != lastPage
                && new Shown().Find(label.Node.Name) == label.Node
            )
                return (box, label);
        return null;
    }

    void ReadPage(Main player, TouchMessageBoxUI box, Text label)
    {
        pages++;
        if (box.IsRest)
            problems.Add($"\"{Shown.Plain(label).Trim()}\" is the rest of a line that did not fit its page");
        lastPage = label.Value;
        var people = PeopleOnStage();
        problems.AddRange(
            PageProblems(label, box.Node).Concat(PlaceProblems(people)).Select(problem => $"page {pages}: {problem}")
        );
        var grouping = string.Join(' ', people.Select(person => $"{person.CharaData.id}:{person.CurrentPos}").Order());
        if (groupings.Add($"{player.ChapterData.currentBgId} {grouping}") || everyPage)
            savePicture?.Invoke($"{play.scenarioCode}-{pages:00}");
    }

    void ReadBubbles(TalkViewController chat)
    {
        foreach (var item in chat.Node.GetAll<TalkItem>(hidden: false))
        {
            if (item.IsWriting || item.textMessage is not { IsActive: true } label || !bubbles.Add(item))
                continue;
            pages++;
            problems.AddRange(PageProblems(label, item.transShape ?? item.Node).Select(problem => $"bubble {pages}: {problem}"));
            if (everyPage || pages % 6 == 0)
                savePicture?.Invoke($"{play.scenarioCode}-{pages:00}");
        }
    }

    static List<Character> PeopleOnStage() =>
        [
            .. Scenes
                .Active.Roots.SelectMany(root => root.GetAll<Character>(hidden: false))
                .Where(person => person.IsIn || person.Emote is { Enabled: true, Alpha: > .5f }),
        ];

    static IEnumerable<string> PageProblems(Text label, Node box)
    {
        var laid = label.Laid;
        var words = Shown.Plain(label).Trim();
        if (words.Contains('<'))
            yield return $"\"{words}\" shows a mark instead of following it";
        if (laid.FontSize < label.FontSize - .01f)
            yield return $"\"{words}\" is shrunk to {laid.FontSize:0.#}";
        if (label.LetterArea is { } area && (area.Right > label.Node.Rect.Right + .5f || area.Height > box.Size.Y))
            yield return $"\"{words}\" runs out of the box";
    }

    /// <summary>Two people fit the screen only with one on each side.</summary>
    static IEnumerable<string> PlaceProblems(List<Character> people)
    {
        var places = people.Select(person => person.CurrentPos).Order().ToList();
        if (places.Count > 1 && places is not [CharaDisplayPos.Left, CharaDisplayPos.Right])
            yield return $"people stand in each other's place: {string.Join(", ", people.Select(person => $"{person.CharaData.id} {person.CurrentPos}"))}";
    }
}
