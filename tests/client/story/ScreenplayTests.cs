namespace Tests.Client.Story;

using System.Text.RegularExpressions;
using Engine;
using KITRA.Adv;
using KITRA.Adv.Data;
using KITRA.Network;
using Pack.Story;
using Shouldly;
using Xunit;
using Character = KITRA.Adv.Character;
using Source = Pack.Source;

/// <summary>Screenplays through the compiler into a player without views.</summary>
public sealed class ScreenplayTests : IDisposable
{
    readonly Screens.Stage stage = new();

    public void Dispose() => stage.Dispose();

    /// <summary>Lines are parted by ";", and each text serves for all languages.</summary>
    static ScriptData Compile(string play)
    {
        var text = Regex.Replace(
            play.Replace("; ", "\n"),
            @"^(?:\w+:|>) (.*)$",
            "$0" + string.Concat(Language.All.Where(x => x != Language.Fallback).Select(x => $"\n{x.Code}: $1")),
            RegexOptions.Multiline
        );
        var script = new Scripts(new Source(Path.Combine(Source.FindRoot(), "content"))).Compile("screenplay/test.txt", text);
        return ScriptData.Read("test", script.ToJson())!;
    }

    static IEnumerable<Command> Rows(string play, string keyword) =>
        Compile(play).commands.Where(row => row.commandName == keyword);

    static Main PlayerOf(string play)
    {
        var main = new Main { script = Compile(play) };
        main.Init(new());
        return main;
    }

    [Theory]
    [InlineData("[title]; [entre pirro left smile]", "(2): there is no cue [entre")]
    [InlineData("[enter pirro left grumpy]", "(1): \"grumpy\" is none of")]
    [InlineData("[title]; nobody: Hello", "(2): there is nobody called")]
    [InlineData("[title]; [choice]; > Yes", "(2): this block has no [end]")]
    [InlineData("[choice]; > Yes; [only rehearsal_step]; [end]", ": the last answer cannot")]
    [InlineData("[if unheard_of]; [endif]", "(1): tables/server/story.json lists no parameter")]
    [InlineData("[endif]", "(1): [endif] closes nothing")]
    [InlineData("[jump nowhere]", "(1): there is no [label")]
    [InlineData("[row shake_hands 1]", "(1): the story player has no row")]
    [InlineData(
        "[enter keddo left smile]; [choice]; > A; > B; [exit keddo]; [end]; [exit keddo]",
        "keddo comes back only to leave"
    )]
    public void A_wrong_cue_is_named_with_file_and_line(string play, string fault) =>
        Should
            .Throw<InvalidDataException>(() => Compile(play))
            .Message.ShouldMatch($@"^content/screenplay/test\.txt.*{Regex.Escape(fault)}");

    [Theory]
    [InlineData("[if rehearsal_step > 2]; [bg then]; [else]; [bg else]; [endif]", "then")]
    [InlineData("[if rehearsal_step = 2]; [bg then]; [else]; [bg else]; [endif]", "else")]
    [InlineData("[if rehearsal_step < 3 or rehearsal_step >= 3]; [bg then]; [else]; [bg else]; [endif]", "then")]
    [InlineData("[bg before]; [if rehearsal_step <= 2 or rehearsal_step = 4]; [bg then]; [endif]", "before")]
    [InlineData("[bg before]; [set rehearsal_step -1]; [if rehearsal_step]; [bg then]; [endif]", "before")]
    [InlineData("[bg before]; [jump out]; [bg skipped]; [label out]", "before")]
    [InlineData("[bg before]; [choice all]; > A; [bg a]; > B; [bg b]; [end]", "before")]
    public void Conditions_and_jumps_lead_to_the_right_rows(string play, string place)
    {
        var main = PlayerOf(play);
        main.ChapterData.parameter.Set("rehearsal_step", 3, 1);
        for (var script = main.script!; script.CurrentCommand is { } row; script.Progress++)
            Routine.ByHand(main.ExecuteCommand(row, false, false)).Step().ShouldBeFalse();
        main.ChapterData.currentBgId.ShouldBe(place);
    }

    [Theory]
    [InlineData("[enter tavrin center smile]; [enter keddo right smile]", "1 CenterSmall, 1 Left, 2 Right")]
    [InlineData("[enter tavrin left smile]; [enter keddo left smile]", "1 Left, 2 Right")]
    [InlineData(
        "[enter tavrin left smile]; [enter keddo right smile]; tavrin: Hi; [enter pirro center smile]; keddo: Back",
        "1 Left, 2 Right, 3 Right, 2 Left"
    )]
    [InlineData("[enter tavrin left smile]; [choice]; > A; > B; [exit tavrin]; [end]", "1 Left, 1 Left")]
    public void People_make_room_for_one_another(string play, string places) =>
        string.Join(", ", Rows(play, "chara_pos").Select(row => $"{row.Arg(0)} {Enum.Parse<CharaDisplayPos>(row.Arg(1))}"))
            .ShouldBe(places);

    [Fact]
    public void Arms_and_posture_go_with_the_face_even_while_somebody_else_speaks()
    {
        var rows = Compile(
            "[enter keddo left smile]; [face keddo worried]; pirro: Hello; [face keddo laugh]; pirro: Well?; [face keddo smile]; pirro: Oh"
        ).commands;
        var moves = rows.Index().Where(row => row.Item.commandName == "chara_motion").ToList();
        string.Join(", ", moves.Select(move => move.Item.Arg(1)))
            // One gesture holds as long as it suits the face.
            .ShouldBe("smile//lean_in/B, worried//slump/D, laugh//straight/E, smile//lean_in/E");
        // Right before a line it would wait until that person speaks.
        moves.ShouldAllBe(move => rows[move.Index + 1].commandName != "text");
    }

    [Fact]
    public void Whoever_listens_to_a_second_line_draws_in_a_hand_until_the_next_of_their_own()
    {
        var person = new Character
        {
            feelingFront = null!,
            emotePlayer = null!,
            lipSynchControl = null!,
        };
        string After(string arms, int linesOfOthers)
        {
            person.PlayMotion("", "", "", arms);
            for (var i = 0; i < linesOfOthers; i++)
                person.Hear();
            return person.CharaData.currentArm;
        }
        (After("B", 1), After("B", 3), After("B", 0), After("A", 3)).ShouldBe(("B", "D", "B", "A"));
    }

    [Theory]
    [InlineData("[exit tavrin]; [exit keddo]", "0 2")]
    [InlineData("[exit tavrin]; keddo: Alone; [exit keddo]", "1 2")]
    public void Two_who_leave_right_after_one_another_do_so_together(string exits, string leaving) =>
        string.Join(
                ' ',
                Rows("[enter tavrin left smile]; [enter keddo right smile]; " + exits, "chara_off").Select(row => row.Arg(0))
            )
            .ShouldBe(leaving);

    [Theory]
    [InlineData("keddo: Well?; [face keddo smile]; [exit keddo]; [choice]; > A; > B; [end]", "text start_sel_text")]
    [InlineData("keddo: Well?; [item off]; [music off]; [choice]; > A; > B; [end]", "text start_sel_text")]
    [InlineData("keddo: Well?; [label again]; [choice]; > A; > B; [end]; [jump again]", "text label")]
    public void A_question_stays_in_view_while_its_answers_are_on_offer(string play, string rows) =>
        string.Join(
                ' ',
                Compile(play).commands.SkipWhile(row => row.commandName != "text").Take(2).Select(row => row.commandName)
            )
            .ShouldBe(rows);

    [Theory]
    [InlineData("[choice]; > A; keddo: Yes; > B; keddo: No; [end]; keddo: Well", true)]
    [InlineData("[choice]; > A; keddo: Yes; > B; keddo: No; [end]; [still keddo_sr]", false)]
    [InlineData("[choice all]; > A; keddo: Yes; > B; keddo: No; [end]; keddo: Well", false)]
    [InlineData("[effect grey]; keddo: Yes; [effect rain]; [effect grey off]; keddo: Well", true)]
    [InlineData("keddo: Yes; [effect shake]; keddo: Well", false)]
    public void The_message_box_stays_open_unless_something_that_takes_time_comes_before_the_next_line(
        string play,
        bool staysOpen
    )
    {
        var script = Compile(play);
        script.Progress = script.Search(0, "text", 1);
        script.IsLineNext.ShouldBe(staysOpen);
    }

    [Fact]
    public void A_chat_inside_a_story_has_only_those_as_members_who_write_in_it() =>
        Compile("keddo: Before; [chat pirro]; pirro: Hello; [chat off]; tavrin: After")
            .commands.Where(row => row.commandName == "sns_add_user")
            .Select(row => row.Arg(0))
            .ShouldBe(["3"]);

    [Fact]
    public void A_chat_written_without_its_room_takes_first_answers_and_resumes_after_the_branch_label()
    {
        var main = PlayerOf(
            "[chat pirro]; pirro: Hello; [photo pirro alibi_table 5]; [choice]; > First; > Second; pirro: Never; [end]"
        );
        var chat = new ChatData.Data();
        for (var script = main.script!; script.CurrentCommand is { } row; script.Progress++)
        {
            var handler = CommandList.CreateInstance(row.commandName)!;
            handler.Init(main);
            handler.SetCommand(row);
            Routine.ByHand(handler.ExecForChatLog(chat)).Step();
        }

        var saved = ScenarioValueFactory.ScenarioBreakChatData(chat);
        saved.value.ShouldStartWith("""{"executeCommandId":8,"snsData":{"scenarioCode":""");
        var restored = ScenarioValueFactory.GetChatData(
            new() { scenario_value = [new() { key = saved.key, value = saved.value }] }
        )!;
        main.script!.GetById(restored.executeCommandId)!.commandName.ShouldBe("sel_label");
        restored
            .logs.Select(log => $"{log.type} {log.charaId} {log.message.Split('@')[0]}{log.purchaseCost}")
            .ShouldBe(["Message 3 Hello0", "Image 3 5", "Message 0 First0"]);
    }
}
