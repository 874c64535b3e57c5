using System.Collections;
using Engine;
using KITRA.Adv;
using KITRA.SceneTouch.UI;

namespace KITRA.Debug;

public sealed partial class Drive
{
    /// <summary>Reads stories one after another, and comes home after the last.</summary>
    IEnumerator Proofread(DriveStep s)
    {
        var codes = s.Args.Where(word => word != "pictures").ToList();
        for (var i = 0; i < codes.Count; i++)
        {
            var play = StartWithAllAnswers(codes[i], i == codes.Count - 1 ? SceneId.SceneHome : SceneId.Invalid);
            var problems = new List<string>();
            yield return ProofreadStory(play, problems, s.Args.Contains("pictures"));
            if (!play.IsFinished)
                problems.Add("the story never ends");
            if (problems.Count > 0)
                throw new DriveException($"{codes[i]}: {string.Join("\n  ", problems)}");
            yield return Wait.While(() => SceneAdv.SceneAdv.CurrentSetting == play);
        }
        yield return Wait.While(() => VemraUtil.Scene.SceneManager.IsLoading || Adv.Manager.IsSceneAdv);
    }

    /// <summary>Gives all answers and checks each page; it can save a picture of each new grouping of people.</summary>
    IEnumerator ProofreadStory(PlaySetting play, List<string> problems, bool savesPictures)
    {
        var answered = new List<int>();
        var groupings = new HashSet<string>();
        var lastPage = (Row: -1, Words: "");
        var pages = 0;
        // A second answer begins with the people of the first, which no player sees; this is the row where it ends.
        var endOfRepeat = -1;
        // The stage clears a place that is taken, so a wrong cue shows as somebody vanishing.
        play.WillFirstCommand += () =>
            play.charaManager?.PushedOff += person =>
            {
                if (play.Player?.script?.Progress > endOfRepeat)
                    problems.Add($"after page {pages}: somebody takes the place of {person.CharaData.id}");
            };
        for (var end = Clock.RealTime + LongestStory; !play.IsFinished && Clock.RealTime < end; )
        {
            yield return Wait.Frames(2);
            if (play.Player is not { script: { } script } player)
                continue;
            // Searching the whole screen costs more than the game's frame, so it is done only for a new page or answers.
            if (
                play.messageBox is { IsActive: true, IsPlayMessage: false, MessageLabel: { Value.Length: > 0 } label } box
                && label.Value != lastPage.Words
                && new Shown().Find(label.Node.Name) == label.Node
            )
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
                if (savesPictures && groupings.Add($"{player.ChapterData.bg.currentBgId} {grouping}"))
                    SaveScreen(PictureFile($"{play.scenarioCode}-{pages:00}"));
            }
            if (play.menuManager?.TextSelectView?.Node.Find("Answer1", hidden: false) == null)
            {
                yield return Key("space");
                continue;
            }
            // The answers come back until each has been given.
            var row = script.Progress;
            var shown = new Shown();
            if (shown.Find($"Answer{answered.Count(each => each == row) + 1}") is not { } answer)
                continue;
            if (answered.Contains(row))
                endOfRepeat = script.commands.FindIndex(row, each => each.commandName == "end_sel");
            yield return Wait.Seconds(.5f);
            // A bond toast may be sliding in meanwhile.
            problems.AddRange(LayoutCheck.Problems().Where(problem => problem.Contains("/Answer")));
            yield return TapAt(shown.Centre(answer));
            yield return Wait.While(() => answer.Exists() && Clock.RealTime < end);
            answered.Add(row);
        }
        if (pages == 0)
            problems.Add("no page was shown");
        note += $"\n  {play.scenarioCode}: {pages} pages, {answered.Count} answers";
    }

    static PlaySetting StartWithAllAnswers(string code, SceneId nextScene)
    {
        Adv.Manager.PlayWithScene(code, nextScene, bParameter: true);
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
