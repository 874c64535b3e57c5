namespace Tests.Client.Assets;

using System.Collections;
using KITRA.Loader;
using KITRA.Network;
using KITRA.Voice;
using Shouldly;
using Xunit;

public sealed class TableTests : ContentStage
{
    protected override void FillContent()
    {
        AddBundle("test/table", x => x.Add("table", "id\tName\ta\r\n1\t\r\n2\tBo\tb\t"));
        AddBundle("csv/voice_path2", x =>
            x.Add(
                "voice_path2",
                "id\tspeaker\tja\ten\tmotion\nhi\t7\tやあ\tHi\twave\nhi\t8\tx\ty\tz\nlong\t7\tや\tYo\t呦\t요\tnod\n"
            )
        );
        AddBundle("csv/motion_path", x =>
        {
            x.Add("feical_paths", "\tアン\tボ\nhappy\tsmile\tlaugh\n");
            x.Add(
                "motionset_paths",
                "id\tアン仕草モーション\tアン表情モーション\tアン姿勢モーション\tアン腕\tボ\nwave\twave1\tsmile\tstraight\tB\tx\n\tnever\tnever\tnever\tE\tx\nnod\tnod1\t\t\tA\tx\n"
            );
            x.Add("servertype_paths", "type\tid\nTalk\tnote\tnod\n");
        });
    }

    string[] Table(bool skip = false, bool upper = false, bool byRows = true)
    {
        Run(CSVLoader.LoadCsvFromAssetBundle("test/table", "table", "", skip, upper, false, byRows));
        return [.. CSVLoader.LoadedStrings.Select(line => string.Join('|', line))];
    }

    [Fact]
    public void Tables_come_by_rows_or_columns()
    {
        LoadLists();
        Table().ShouldBe(["id|Name|a", "1|", "2|Bo|b|"]);
        Table(skip: true, upper: true).ShouldBe(["1|", "2|BO|B|"]);
        Table(byRows: false).ShouldBe(["id|1|2", "Name||Bo", "a|b"]);
        CSVLoader.Load_CSVFile("none", "CSV/", "", false, false, false).ShouldBeFalse();
        CSVLoader.LoadedStrings.Count.ShouldBe(3);
        Run(CSVLoader.LoadCsvFromAssetBundle("test/none", "table", "", false, false, false, true));
        CSVLoader.LoadedStrings.ShouldBeEmpty();
    }

    [Fact]
    public void Lines_and_motions_load_side_by_side_and_after_a_failure_again()
    {
        VoicePathManager.Forget();
        Run(VoicePathManager.Load());
        LoadLists();
        Run(Both());

        var line = VoicePathManager.GetVoiceData("hi")!;
        (line.charaID, line.setMotionID, line.texts[LanguageId.English], line.texts.Count).ShouldBe(("7", "wave", "Hi", 2));
        VoicePathManager.GetVoiceData("long")!.texts[LanguageId.Korean].ShouldBe("요");
        VoicePathManager.GetVoiceData("none").ShouldBeNull();

        ResponseCache.MetaGetData = new()
        {
            master_character = new()
            {
                list = [new() { character_id = 7, japanese_title = "アン" }, new() { character_id = 8, japanese_title = "ボ" }],
            },
        };
        MotionPathManager.GetFeicalPathFromCharaID(8, "happy").ShouldBe("laugh");
        MotionPathManager.GetFeicalPathFromCharaID(9, "happy").ShouldBe("");
        var wave = MotionPathManager.GetMotionPathFromCharaID(7, "wave")!;
        (wave.actionPath, wave.fecialPath, wave.posturePath, wave.armPattern).ShouldBe(("wave1", "smile", "straight", "B"));
        MotionPathManager.GetMotionPathFromCharaID(7, "").ShouldBeNull();
        MotionPathManager.GetMotionPathFromCharaID(8, "wave").ShouldBeNull();
        MotionPathManager.GetMotionPathFromServerType(MotionType.Talk, 7)!.actionPath.ShouldBe("nod1");
        MotionPathManager.GetMotionPathFromServerType(0, 7).ShouldBeNull();
    }

    static IEnumerator Both()
    {
        var motions = CSVLoader.StartCoroutineByInstance(MotionPathManager.Load());
        yield return VoicePathManager.Load();
        yield return motions;
    }
}
