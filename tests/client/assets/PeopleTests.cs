namespace Tests.Client.Assets;

using Engine;
using KITRA.Emote;
using KITRA.Util.Still;
using Shouldly;
using Tests.EngineTests;
using VemraUtil.Emote;
using Xunit;
using static KITRA.Util.Still.StillUtil;
using TimelineType = VemraUtil.Emote.EmotePlayerBase.TimelineType;

/// <summary>Living people and stills out of downloaded bundles.</summary>
public sealed class PeopleTests : ContentStage
{
    const string Motions = """
        <motions>
          <main name="merry" eyes="happy"/>
          <difference name="待機ループ04" loop="true" sway="0 0, 1 8, 2 0"/>
          <difference name="nod" nod="0 0, .3 1, .6 0"/>
          <difference name="wave" nod="0 0, .3 1, .6 0"/>
          <arms default="腕切替_default" switch="腕切替_{0}to{1}"><pattern name="A"/><pattern name="B" arml="6"/><pattern name="D" armr="6"/></arms>
        </motions>
        """;

    const string Clips =
        """{"wait01":{"length":1},"action_A":{"length":0.5},"action_B":{"length":0.5},"lip":{"length":0.2,"speaks":true}}""";

    protected override void FillContent()
    {
        player = Node.Create("Player").Add<LayeredCharacter>();
        AddBundle("emote/chara012", x => CharacterTests.AddPerson(x, "ch0120003", Motions));
        AddBundle("still/qu_ur_0", x =>
        {
            foreach (var layer in new[] { "chara", "BGL", "BGS" })
                x.Add(
                    $"still_Qu_UR_0_{layer}_SkeletonData",
                    AssetKind.Skeleton,
                    System.Text.Encoding.UTF8.GetBytes($$"""{"size":[100,50],"clips":{{Clips}}}""")
                );
            x.AddTexture("still_Qu_UR_0_BGL_image", 1, 1, PackageWriter.Pack(new(1, 1)));
        });
    }

    LayeredCharacter player = null!;

    [Fact]
    public void A_character_stands_ready_in_its_costume_and_moves_its_arms_from_where_they_are()
    {
        LoadLists();
        Run(Loader.LoadCharacter(player, 12, 3, true, true, "story"));
        player.IsInitialised.ShouldBeTrue();
        string Arms(string timeline)
        {
            EmotePlayerBase.PlayTimeLineByOrderType(player, TimelineType.CHANGED_ARM, timeline);
            return EmotePlayerBase.GetTimeLineByOrderType(player, TimelineType.CHANGED_ARM);
        }
        (EmotePlayerBase.GetDiffTimeLineLabel(player, 1), Arms("")).ShouldBe(
            (EmotePlayerBase.DefaultWaitMotion, EmotePlayerBase.DefaultChangeArmMotion)
        );
        new[] { "A", "B", "D", "D", "nonsense" }
            .Select(Arms)
            .ShouldBe(["腕切替_default", "腕切替_AtoB", "腕切替_BtoD", "腕切替_BtoD", "腕切替_BtoD"]);

        EmotePlayerBase.PlayDiffTimeLine(player, "nod", 2, false);
        FrameLoop.Run(60);
        player.IsPlaying(false, 2).ShouldBeFalse();
        EmotePlayerBase.PlayDiffTimeLine(player, "nod", 2, false);
        player.IsPlaying(false, 2).ShouldBeFalse();
        EmotePlayerBase.PlayDiffTimeLine(player, "nod", 2, true);
        player.IsPlaying(false, 2).ShouldBeTrue();
        EmotePlayerBase.RefleshTimelines(player);
        Enum.GetValues<TimelineType>()
            .Select(x => EmotePlayerBase.GetTimeLineByOrderType(player, x))
            .ShouldBe(["", "", "腕切替_BtoD", "", ""]);

        EmotePlayerBase.TweenAlpha(player, 0, .5f, 0)!.Enabled.ShouldBeTrue();
        FrameLoop.Run(15);
        player.Color.A.ShouldBe(.5f, .04);
        EmotePlayerBase.TweenAlpha(player, 0, 0, 0)!.Enabled.ShouldBeFalse();
        player.Color.A.ShouldBe(0);
    }

    [Fact]
    public void Nobody_comes_for_unknown_costumes_or_to_a_player_that_has_gone()
    {
        LoadLists();
        Run(Loader.LoadCharacter(player, 12, 4, true, true, ""));
        player.IsInitialised.ShouldBeFalse();
        Run(Loader.LoadCharacter(player, 13, 1, true, true, ""));
        player.IsInitialised.ShouldBeFalse();
        var load = Loader.LoadCharacter(player, 12, 3, true, true, "");
        load.MoveNext().ShouldBeTrue();
        player.Node.Destroy();
        Run(load);
        (EmotePlayerBase.GetMainTimeLineLabel(player, 1), EmotePlayerBase.GetMainTimelineList(player).Count).ShouldBe(("", 0));
    }

    [Fact]
    public void The_mouth_follows_the_voice()
    {
        LoadLists();
        Run(Loader.LoadCharacter(player, 12, 3, true, true, ""));
        var lips = EmotePlayerBase.SetLipSynchInfo(player, null, null)!;
        Sound.Manager.PlayVoice("hello", AudioClip.Read("tone", Tone), false);
        lips.Target = Sound.Manager.CurrentVoiceSource;
        FrameLoop.Run(30);
        player.Voice.ShouldBeGreaterThan(.3f);
        FrameLoop.Run(60);
        player.Voice.ShouldBeLessThan(.1f);
    }

    [Fact]
    public void Stills_move_or_lie_flat_as_the_player_likes()
    {
        LoadLists();
        T View<T>()
            where T : Component, new() => Node.Create(typeof(T).Name).Add<T>();
        var still = new StillObjL { chara = View<AnimatedStill>(), bgL = View<AnimatedStill>() };
        var flat = new ImageStillObjL { chara = View<RawPicture>(), bgL = View<RawPicture>() };
        Node.Create("moving").Add(still);
        Node.Create("flat").Add(flat);
        KITRA.Data.SaveData.Instance.userData.IsStillOn = false;
        Run(LoadStillDataCharaAndBGL("Qu_UR", still, flat, 0, "", true, true, false));
        (still.Node.Active, flat.Node.Active, flat.bgL.Texture!.Width).ShouldBe((false, true, 1));
        flat.chara.Texture.ShouldBe(Sprite.Missing.Texture);

        Run(LoadStillDataCharaAndBGL("Qu_UR", still, flat, 0, "", true, true, true));
        (still.Node.Active, flat.Node.Active, still.bgL.Current(1)?.Name).ShouldBe((true, false, "wait01"));
        SetAnimation(still.chara, AnimationKind.Lip, true).ShouldNotBeNull();
        SetAnimation(still.chara, AnimationKind.A, false);
        still.chara.Current(0).ShouldBeNull();
        SetAnimation(still.chara, AnimationKind.Lip, true).ShouldBeNull();

        var names = new List<string>();
        still.chara.Node.Add<Loader>().StartRoutine(SetLoopAnimation(still.chara, [AnimationKind.A, AnimationKind.B]));
        for (var i = 0; i < 80; i++, FrameLoop.Run(1))
            if (names.LastOrDefault() != still.chara.Current(1)!.Name)
                names.Add(still.chara.Current(1)!.Name);
        names.ShouldBe(["action_A", "action_B", "action_A"]);
    }
}
