namespace KITRA.Debug;

using KITRA.Adv;

public sealed partial class Drive
{
    /// <summary>Reads stories, calls and chats one after another, and comes home after the last.</summary>
    IEnumerator Proofread(DriveStep s)
    {
        var codes = s.Args.Where(word => word is not ("pictures" or "pages")).SelectMany(Codes).ToList();
        for (var i = 0; i < codes.Count; i++)
        {
            var play = StartWithAllAnswers(codes[i], i == codes.Count - 1 ? SceneId.SceneHome : SceneId.Invalid);
            var everyPage = s.Args.Contains("pages");
            Action<string>? savePicture = everyPage || s.Args.Contains("pictures") ? name => SaveScreen(PictureFile(name)) : null;
            var reader = new Proofreader(play, savePicture, everyPage);
            for (var end = Clock.RealTime + LongestStory; !play.IsFinished && Clock.RealTime < end; )
            {
                yield return Wait.Frames(2);
                yield return reader.ReadOn();
            }
            note += $"\n  {codes[i]}: {reader.Summary}";
            if (reader.Problems is { Count: > 0 } problems)
                throw new DriveException($"{codes[i]}: {string.Join("\n  ", problems)}");
            yield return Wait.While(() => SceneAdv.SceneAdv.CurrentSetting == play);
        }
        yield return Wait.While(() => VemraUtil.Scene.SceneManager.IsLoading || Adv.Manager.IsSceneAdv);
    }

    /// <summary>"chat_*" stands for all whose codes begin so.</summary>
    static IEnumerable<string> Codes(string word) =>
        word.EndsWith('*')
            ? (ResponseCache.MetaGetData?.master_scenario.list ?? [])
                .Select(row => row.scenario_code)
                .Where(code => code.StartsWith(word[..^1]))
            : [word];

    static PlaySetting StartWithAllAnswers(string code, SceneId nextScene)
    {
        Adv.Manager.PlayWithScene(code, nextScene, bParameter: true);
        var play = SceneAdv.SceneAdv.CurrentSetting ?? throw new DriveException("the story does not start");
        play.WillFirstCommand = () => AskForAllAnswers(play.Player!.script!);
        return play;
    }

    /// <summary>Each choice comes back until all its answers are given, those too that only some players are offered.</summary>
    public static void AskForAllAnswers(ScriptData script)
    {
        foreach (var (i, row) in script.commands.Index())
            if (ScriptData.IsSelectStartCommand(row.commandName))
                row.args[0] = "True";
            else if (
                row.commandName == "if"
                && script.commands[i + 1].commandName is "sel_condition" or "sel_text" or "sel_stamp"
            )
                (row.args[1], row.args[2]) = ($"{(int)IfCondition.LEQ}", $"{int.MaxValue}");
    }
}
