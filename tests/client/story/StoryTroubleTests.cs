namespace Tests.Client.Story;

using Engine;
using KITRA.Adv;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Network;
using Shouldly;
using Tests.Screens;
using VemraUtil.Scene;
using Xunit;

public sealed class StoryTroubleTests : StoryStage
{
    const string Rehearsal = "rehearsal";

    [Fact]
    public async Task Gems_and_bond_points_move_only_when_the_server_agrees_and_only_once()
    {
        static int Bond() => KITRA.Data.CharacterManager.GetByNo(3)!.Lp;
        static PlaySetting ReadToPaidAnswer()
        {
            var play = Start(Rehearsal);
            foreach (var answer in new[] { 1, 2 })
            {
                ReadToChoice(play);
                Answer(answer);
                if (answer == 1 && Waits())
                    Confirm();
            }
            ReadToChoice(play);
            return play;
        }
        static bool Waits()
        {
            Stage.Run(() => Shown("buttonPositive") != null || Shown("Answer1") != null);
            return Shown("buttonPositive") != null;
        }
        await Refuse("scenario/lpPoint");
        LogIn();
        var gems = ItemDataManager.RurerEdevTotalCount;
        var bond = Bond();

        var first = ReadToPaidAnswer();
        Bond().ShouldBe(bond);
        ScenarioSaveDataManager.GetLpPoint(Rehearsal, "lp1")!.is_get.ShouldBe(0);
        Answer(1);
        ReadToChoice(first).ShouldBeFalse();
        ItemDataManager.RurerEdevTotalCount.ShouldBe(gems - 10);

        var second = ReadToPaidAnswer();
        ResponseCache.ScenarioStart!.parameter.list!.Single(entry => entry.code == "rehearsal_step").value.ShouldBe(2);
        ScenarioSaveDataManager.GetLpPoint(Rehearsal, "lp1")!.is_get.ShouldBe(1);
        Shown("goMarkDone").ShouldNotBeNull();
        Answer(1);
        ReadToChoice(second).ShouldBeFalse();
        ItemDataManager.RurerEdevTotalCount.ShouldBe(gems - 10);
    }

    [Fact]
    public void An_answer_that_cannot_be_paid_stays_on_offer()
    {
        LogIn();
        var play = Start(Rehearsal, script =>
            script.commands.Find(row => row.commandName == "sel_condition")!.args[1] =
                $"{ItemDataManager.RurerEdevTotalCount + 1}"
        );
        foreach (var answer in new[] { 1, 2 })
        {
            ReadToChoice(play);
            Answer(answer);
        }
        ReadToChoice(play);
        Stage.Tap(Stage.Find("Answer1"));
        FrameLoop.Run(30);
        InputSystem.HitTest(new(8, 400))!.Node.Name.ShouldNotBe("TapArea");
        Stage.Press(Key.Escape);
        FrameLoop.Run(10);

        ReadToChoice(play).ShouldBeTrue();
        Answer(2);
        ReadToChoice(play).ShouldBeFalse();
        play.Player!.ChapterData.parameter.Get("rehearsal_step").ShouldBe(1);
    }

    [Fact]
    public void Broken_scripts_are_reported_and_the_player_gets_out()
    {
        LogIn();
        ScriptData.Read("cut", """{"commands":[{"id":1,"commandName":"bg","ar""").ShouldBeNull();

        var unknown = Start("no_such_story");
        Stage.Run(() => Shown("buttonPositive") != null, 3000);
        FrameLoop.Run(60);
        Stage.Tap(Shown("buttonPositive")!);
        ReadToChoice(unknown).ShouldBeFalse();
        unknown.Player!.IsBrokenOff.ShouldBeTrue();
        LoadingManager.IsViewSimple.ShouldBeFalse();
        Faults.ShouldContain(line => line.Contains("no_such_story"));

        string[][] rows =
        [
            ["share_bg"],
            ["no_such_keyword"],
            ["bg", "nowhere"],
            ["play_se", "silence"],
            ["still_on", "nobody_0"],
            ["chara_pos", "99", "0"],
            ["chara_on", "99"],
            ["direction", "99"],
            ["label", "again"],
            ["jump", "again"],
        ];
        var broken = Start(Rehearsal, script =>
        {
            foreach (var (row, words) in script.commands.Skip(1).Zip(rows))
            {
                row.commandName = words[0];
                row.args = words[1..];
            }
        });
        Stage.Run(() => broken.Player?.script?.Progress >= rows.Length - 1, 3000);
        Faults.ShouldContain(line => line.Contains("share_bg"));
        Stage.Press(Key.Escape);
        var skip = broken.menuManager!.toggleMenu!.buttonSkip!.Node;
        Stage.Run(() => skip.ActiveInTree);
        FrameLoop.Run(30);
        Stage.Tap(skip);
        Stage.Run(() => broken.IsFinished);
    }

    [Fact]
    public void A_row_can_leave_the_story_for_the_fortune_boards_although_its_board_has_closed()
    {
        LogIn();
        var play = Start(Rehearsal, script =>
        {
            script.commands[1].commandName = "go_scene";
            script.commands[1].args = ["1", "first_letters"];
        });
        ReadToChoice(play).ShouldBeFalse();
        Stage.Run(() => SceneManager.IsLoaded(SceneId.SceneGacha) && !Manager.IsSceneAdv && !LoadingManager.IsViewSimple, 3000);
        Faults.ShouldBeEmpty();
    }

    [Fact]
    public void Without_a_line_the_story_asks_and_goes_on_later()
    {
        LogIn();
        Directory.Delete(AssetBundles.Manager.AssetSavePath, recursive: true);
        Internet.Forced = false;
        var play = Start("prologue_1");
        Confirm();
        Stage.Run(() => Shown("buttonPositive") != null);
        play.Player!.script.ShouldBeNull();
        Internet.Forced = null;
        Confirm();
        Stage.Run(() => KITRA.Common.Loading.LoadingManager.MaxProgress == AssetLoader.BufferRows && LoadingManager.IsProgress);
        ReadToChoice(play).ShouldBeTrue();
    }

    [Fact]
    public void Timed_rows_and_auto_play_stand_still_under_the_log()
    {
        LogIn();
        var play = Start("prologue_2");
        Stage.Run(() => Shown("Plate") != null, 3000);
        play.menuManager!.StartRoutine(play.menuManager.OpenLog());
        FrameLoop.Run(20);
        var row = play.Player!.script!.Progress;
        Stage.Press(Key.Space);
        FrameLoop.Run(50);
        play.Player.script.Progress.ShouldBe(row);
        Stage.Press(Key.Escape);
        ReadToChoice(play).ShouldBeTrue();
    }
}
