namespace Tests.Client.Assets;

using Engine;
using KITRA.Util.Sound;
using Shouldly;
using Sound;
using Xunit;

public sealed class SoundTests : ContentStage
{
    protected override void FillContent()
    {
        AddBundle("sound/bgm/one", x => x.Add("one", AssetKind.Sound, Tone));
        AddBundle("sound/se/battle046", x => x.Add("battle046", AssetKind.Sound, Tone));
        foreach (var id in new[] { "hello", "bye" })
            AddBundle("sound/voice/" + id, x => x.Add(id, AssetKind.Sound, Tone));
    }

    readonly AudioClip tone = AudioClip.Read("tone", Tone)!;

    static void Play(string id, AudioClip clip, BgmFadeType type, float time) => Manager.PlayBGM(id, clip, type, time, true);

    /// <summary>How loud each music is now, by its id.</summary>
    static Dictionary<string, float> Levels() =>
        Manager
            .Instance.Node.GetAll<SoundObject>()
            .Where(x => x.SoundType == SoundType.BGM && x.IsPlaying)
            .ToDictionary(x => x.Id, x => MathF.Round(x.Volume, 2));

    [Fact]
    public void Music_changes_by_each_kind_of_fade()
    {
        Play("one", tone, BgmFadeType.FadeInOut, 1);
        FrameLoop.Run(30);
        Levels().ShouldBe(new() { ["one"] = .5f });
        FrameLoop.Run(30);

        // Half the time out, half the time in, on one player.
        Play("two", tone, BgmFadeType.FadeInOut, 1);
        FrameLoop.Run(15);
        Levels().ShouldBe(new() { ["one"] = .5f });
        FrameLoop.Run(32);
        Levels().Keys.ShouldBe(["two"]);
        Levels()["two"].ShouldBe(.5f, .07);
        FrameLoop.Run(30);

        Play("three", tone, BgmFadeType.CrossFade, 1);
        Manager.IsBgmLoading.ShouldBeTrue();
        FrameLoop.Run(30);
        Levels().ShouldBe(new() { ["two"] = .5f, ["three"] = .5f });
        // A third one in between leaves none behind.
        Play("four", tone, BgmFadeType.CrossFade, .5f);
        FrameLoop.Run(60);
        Levels().ShouldBe(new() { ["four"] = 1 });
        Manager.Instance.Node.GetAll<SoundObject>().Count().ShouldBe(1);

        Play("five", tone, BgmFadeType.CutInOut, 1);
        Levels().ShouldBe(new() { ["five"] = 1 });
    }

    [Fact]
    public void Music_asked_for_on_its_way_out_comes_back()
    {
        Play("one", tone, BgmFadeType.CutInOut, 0);
        Manager.StopBGM(1, true);
        FrameLoop.Run(30);
        Levels()["one"].ShouldBe(.5f);
        Play("one", tone, BgmFadeType.CrossFade, .5f);
        FrameLoop.Run(90);
        Levels().ShouldBe(new() { ["one"] = 1 });

        Manager.PauseBGM(.5f);
        FrameLoop.Run(40);
        Levels().ShouldBeEmpty();
        Manager.UnPauseBGM(0);
        Levels().ShouldBe(new() { ["one"] = 1 });
        Manager.PauseBGM(1);
        FrameLoop.Run(30);
        Manager.UnPauseBGM(.5f);
        FrameLoop.Run(90);
        Levels().ShouldBe(new() { ["one"] = 1 });
        Manager.VolumeBGM = 1.5f;
        Manager.VolumeBGM.ShouldBe(1);
        Manager.VolumeBGM = .3f;
        Levels()["one"].ShouldBe(.3f);
        Manager.StopBGM(0, false);
        Manager.CurrentBgmId.ShouldBe("one");
        Manager.StopBGM(0, true);
        Manager.CurrentBgmId.ShouldBe("");
    }

    [Fact]
    public void Music_goes_on_where_it_was_left_a_moment_ago()
    {
        Play("one", tone, BgmFadeType.CutInOut, 0);
        FrameLoop.Run(20);
        Play("two", tone, BgmFadeType.CutInOut, 0);
        FrameLoop.Run(100);
        Play("one", tone, BgmFadeType.CutInOut, 0);
        Manager.CurrentBgmSource!.Time.ShouldBe(20 / 60.0, .02);

        Clock.Skip(3600);
        Play("two", tone, BgmFadeType.CutInOut, 0);
        Manager.CurrentBgmSource!.Time.ShouldBe(0, .02);
    }

    [Fact]
    public void Sounds_come_from_their_bundles()
    {
        LoadLists();
        Manager.PlayBGM("one", BgmFadeType.CutInOut, 0, true, "home");
        SePlayer.PlaySE(SeId.BattleWin, false);
        SePlayer.PlaySE(SeId.Invalid, false);
        Until(() => Manager.CurrentBgmId == "one" && SePlayer.IsPlaying(SeId.BattleWin));
        FrameLoop.Run(65);
        SePlayer.IsPlaying(SeId.BattleWin).ShouldBeFalse();

        SePlayer.PlaySE(SeId.BattleWin, true);
        Until(() => SePlayer.IsPlaying(SeId.BattleWin));
        FrameLoop.Run(130);
        SePlayer.StopSE(SeId.BattleWin);
        SePlayer.IsPlaying(SeId.BattleWin).ShouldBeFalse();

        // A missing music is silence, and the old one has gone all the same.
        Manager.PlayBGM("none", BgmFadeType.CrossFade, 0, true, "");
        Until(() => !Manager.IsBgmLoading);
        Levels().ShouldBeEmpty();
    }

    [Fact]
    public void A_tap_gets_the_common_sound_only_if_it_has_none()
    {
        LoadLists();
        TapSound.Ensure(SeId.BattleWin);
        FrameLoop.Run(1);
        Manager.PlaySE("own", tone, false);
        FrameLoop.Run(30);
        SePlayer.IsPlaying(SeId.BattleWin).ShouldBeFalse();
        TapSound.Ensure(SeId.BattleWin);
        Until(() => SePlayer.IsPlaying(SeId.BattleWin));
    }

    [Theory]
    [InlineData(30, 2)] // the levels of new cards
    [InlineData(3, 12)] // rewards that slide in, or spells drawn in one stroke
    public void An_effect_started_again_and_again_is_heard_and_does_not_pile_up(int times, int framesApart)
    {
        for (var i = 0; i < times; i++)
        {
            Manager.PlaySE("again", tone, false);
            FrameLoop.Run(framesApart);
        }
        Manager.Instance.Node.GetAll<SoundObject>().Count().ShouldBeInRange(3, 6);
    }

    [Fact]
    public void A_loop_comes_and_goes_softly()
    {
        Manager.PlaySE("rain", tone, true, 1);
        FrameLoop.Run(30);
        var rain = Manager.Instance.Node.GetAll<SoundObject>().ShouldHaveSingleItem();
        rain.Volume.ShouldBe(.5f, .02);
        FrameLoop.Run(60);
        Manager.FadeOutAllSE(1);
        FrameLoop.Run(30);
        rain.Volume.ShouldBe(.5f, .02);
        FrameLoop.Run(40);
        Manager.Instance.Node.GetAll<SoundObject>().ShouldBeEmpty();
    }

    [Fact]
    public void What_is_stopped_while_it_loads_never_starts()
    {
        LoadLists();
        SePlayer.PlaySE(SeId.BattleWin, true);
        SePlayer.StopSE(SeId.BattleWin);
        Manager.PlayBGM("one", BgmFadeType.CutInOut, 0, true, "");
        Manager.StopBGM(0, true);
        FrameLoop.Run(60);
        Manager.Instance.Node.GetAll<SoundObject>().ShouldBeEmpty();
    }

    [Fact]
    public void Music_that_is_paused_while_it_loads_waits()
    {
        LoadLists();
        Manager.PlayBGM("one", BgmFadeType.CutInOut, 0, true, "");
        Manager.PauseBGM(0);
        FrameLoop.Run(60);
        Levels().ShouldBeEmpty();
        Manager.UnPauseBGM(0);
        Levels().ShouldBe(new() { ["one"] = 1 });
    }

    [Fact]
    public void A_stopped_music_stays_silent()
    {
        Play("one", tone, BgmFadeType.CutInOut, 0);
        Play("two", tone, BgmFadeType.FadeInOut, 1);
        Manager.StopBGM(1, false);
        FrameLoop.Run(30);
        Manager.UnPauseBGM(0);
        Levels().ShouldBe(new() { ["one"] = .5f });
        FrameLoop.Run(60);
        Levels().ShouldBeEmpty();

        Play("one", tone, BgmFadeType.CutInOut, 0);
        Manager.PauseBGM(0);
        Manager.StopBGM(0, false);
        Manager.UnPauseBGM(0);
        Levels().ShouldBeEmpty();
    }

    [Fact]
    public void One_voice_speaks_at_a_time_even_while_loading()
    {
        LoadLists();
        Manager.PlayVoice("hello", false);
        Manager.isPlayVoice().ShouldBeTrue();
        Manager.PlayVoice("bye", false);
        Until(() => !Manager.IsLoadVoice);
        FrameLoop.Run(5);
        Voices().ShouldBe(["bye"]);
        Manager.PlayVoice("hello", tone, true);
        Manager.PlayVoice("hello", tone, true);
        Manager.CurrentVoiceSource.ShouldBeNull();
        Manager.StopVoice();
        Voices().ShouldBe(["hello", "hello"]);

        Manager.PlayVoice("bye", false);
        Manager.StopVoice();
        Manager.isPlayVoice().ShouldBeFalse();
        FrameLoop.Run(90);
        Voices().ShouldBeEmpty();
    }

    static string[] Voices() => [.. Manager.Instance.Node.GetAll<SoundObject>().Select(x => x.Id)];

    static void Until(Func<bool> condition)
    {
        for (var i = 0; i < 300 && !condition(); i++)
            FrameLoop.Run(1);
        condition().ShouldBeTrue();
    }
}
