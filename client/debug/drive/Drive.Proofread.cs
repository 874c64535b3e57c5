using System.Collections;
using Engine;
using KITRA.Adv;
using KITRA.SceneTouch.UI;

namespace KITRA.Debug;

public sealed partial class Drive
{
    /// <summary>Reads a story with all its answers and checks each page; with "pictures" it saves one of each new grouping.</summary>
    IEnumerator Proofread(DriveStep s)
    {
        var play = StartWithAllAnswers(s[0]);
        var answered = new List<int>();
        var problems = new List<string>();
        var groupings = new HashSet<string>();
        var lastPage = (Row: -1, Words: "");
        var pages = 0;
        for (var end = Clock.RealTime + LongestStory; !play.IsFinished; )
        {
            if (Clock.RealTime > end)
                throw new DriveException("the story never ends");
            yield return Wait.Frames(2);
            if (play.Player is not { script: { } script } player)
                continue;
            var shown = new Shown();
            var box = shown.Find("messageLabel")?.GetAbove<TouchMessageBoxUI>();
            if (box is { IsPlayMessage: false, MessageLabel: { Value.Length: > 0 } label } && label.Value != lastPage.Words)
            {
                pages++;
                if (script.Progress == lastPage.Row)
                    problems.Add($"\"{Shown.Plain(label).Trim()}\" is the rest of a line that did not fit its page");
                lastPage = (script.Progress, label.Value);
                var people = PeopleOnStage();
                problems.AddRange(
                    PageProblems(box, label).Concat(PlaceProblems(people)).Select(problem => $"page {pages}: {problem}")
                );
                var grouping = string.Join(' ', people.Select(person => $"{person.CharaData.id}:{person.CurrentPos}").Order());
                if (s.Args is [_, "pictures"] && groupings.Add($"{player.ChapterData.bg.currentBgId} {grouping}"))
                    SaveScreen(PictureFile($"{s[0]}-{pages:00}"));
            }
            if (shown.Find("Answer1") == null)
            {
                yield return Key("space");
                continue;
            }
            // The answers come back until each has been given.
            var row = script.Progress;
            if (shown.Find($"Answer{answered.Count(each => each == row) + 1}") is not { } answer)
                continue;
            yield return Wait.Seconds(.5f);
            // A bond toast may be sliding in meanwhile.
            problems.AddRange(LayoutCheck.Problems().Where(problem => problem.Contains("/Answer")));
            yield return TapAt(shown.Centre(answer));
            yield return Wait.While(() => answer.Exists() && Clock.RealTime < end);
            answered.Add(row);
        }
        if (pages == 0)
            problems.Add("no page was shown");
        if (problems.Count > 0)
            throw new DriveException(string.Join("\n  ", problems));
        note = $": {pages} pages, {answered.Count} answers";
        yield return Wait.While(() => VemraUtil.Scene.SceneManager.IsLoading || Adv.Manager.IsSceneAdv);
    }

    static PlaySetting StartWithAllAnswers(string code)
    {
        Adv.Manager.PlayWithScene(code, SceneId.SceneHome, bParameter: true);
        var play = SceneAdv.SceneAdv.CurrentSetting ?? throw new DriveException("the story does not start");
        play.WillFirstCommand = () =>
        {
            foreach (var row in play.Player!.script!.commands.Where(row => ScriptData.IsSelectStartCommand(row.commandName)))
                row.args[0] = "True";
        };
        return play;
    }

    static List<Character> PeopleOnStage() =>
        [
            .. Scenes
                .Active.Roots.SelectMany(root => root.GetAll<Character>(hidden: false))
                .Where(person => person.IsIn || person.Emote is { Enabled: true, Alpha: > .5f }),
        ];

    static IEnumerable<string> PageProblems(TouchMessageBoxUI box, Text label)
    {
        var laid = label.Laid;
        var words = Shown.Plain(label).Trim();
        if (laid.FontSize < label.FontSize - .01f)
            yield return $"\"{words}\" is shrunk to {laid.FontSize:0.#}";
        if (label.LetterArea is { } area && (area.Right > label.Node.Rect.Right || area.Height > box.Node.Size.Y))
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
