namespace Tests.Client.Dressup;

using Engine;
using KITRA;
using KITRA.Data;
using KITRA.Network;
using KITRA.SceneHome.App;
using KITRA.SceneZevevida;
using KITRA.SceneZevevida.UI;
using KITRA.SceneZevevida.UI.BG;
using KITRA.SceneZevevida.UI.DressupMenu.MenuIcon;
using Shouldly;
using Tests.Screens;
using VemraUtil;
using Xunit;
using App = KITRA.SceneZevevida.SceneZevevida;

/// <summary>What the tours cannot bring about or see.</summary>
public sealed class DressupTests() : HomeStage("veteran")
{
    const int Hall = 50001,
        Harbour = 50003,
        Pattern = 50017,
        Sky = 50018,
        PirrosCostume = 40032,
        TavrinsMovieStill = 92028;

    static ZevevidaUI View => Scenes.Active.Roots.Select(root => root.GetBelow<ZevevidaUI>()).First(view => view != null)!;

    ZevevidaUI OpenOn(int item, int character)
    {
        ComeHome();
        App.PlayScene(ResponseCache.GetMasterCollection(item)!, character);
        Stage.Run(() => !AppSceneManager.IsBusy, 3000);
        return View;
    }

    static Node ShowRoom(ZevevidaUI view, params int[] rooms)
    {
        foreach (var room in rooms)
            ZevevidaUI.CreateBackGround(room);
        Stage.Run(() => ZevevidaUI.IsBgLoaded);
        FrameLoop.Run(90);
        return view.backGroundUI!.rootTransform!.Children.ShouldHaveSingleItem();
    }

    [Theory]
    [InlineData(PirrosCostume, 3, 3)]
    [InlineData(TavrinsMovieStill, 3, 1)]
    [InlineData(Sky, 0, 1)]
    public void It_opens_with_the_item_in_view_on_the_character_that_it_belongs_to(int item, int asked, int shown)
    {
        var view = OpenOn(item, asked);
        ZevevidaSystem.CharacterType.ShouldBe(shown);
        FrameLoop.Run(60);
        var icon = view.Node.GetAll<BaseMenuIcon>().Single(icon => icon.CollectionId == item).Node;
        InputSystem.HitTest(icon.ToScreen(default))!.Node.IsWithin(icon).ShouldBeTrue();
    }

    [Fact]
    public void The_room_chosen_last_wins_and_particles_obey_the_setting()
    {
        var view = OpenOn(Hall, 0);
        ShowRoom(view, Sky, Hall).Get<BlurOnBg>().ShouldNotBeNull();
        ShowRoom(view, Sky, Pattern).Get<PatternBg>()!.anim!.IsPlaying.ShouldBeTrue();
        ShowRoom(view, Harbour).GetBelow<Particles>()!.Count.ShouldBeGreaterThan(0);
        SaveData.Instance.userData.IsEffect = false;
        ShowRoom(view, Hall);
        ShowRoom(view, Harbour).GetBelow<Particles>().ShouldBeNull();
    }

    [Fact]
    public void A_held_tile_shows_its_name_above_it_until_it_is_let_go()
    {
        var view = OpenOn(Harbour, 0);
        FrameLoop.Run(60);
        var tile = view.Node.GetAll<BaseMenuIcon>().Single(icon => icon.CollectionId == Harbour).Node.ToScreen(default);
        DeviceState.PointerMove(tile.X, tile.Y);
        DeviceState.PointerDown(tile.X, tile.Y);
        FrameLoop.Run(30);
        var bubble = view.Node.GetBelow<TextBox>(hidden: false).ShouldNotBeNull();
        bubble.textItemName!.Value.ShouldBe(ResponseCache.GetMasterCollection(Harbour)!.title);
        bubble.Node.Width.ShouldBeGreaterThan(bubble.textItemName.PreferredWidth);
        var foot = bubble.Node.ToScreen(default);
        foot.X.ShouldBe(tile.X, 1);
        foot.Y.ShouldBeInRange(tile.Y + 40, tile.Y + 80);
        DeviceState.PointerUp(tile.X, tile.Y);
        FrameLoop.Run(3);
        bubble.Exists().ShouldBeFalse();
    }

    [Fact]
    public void The_upright_view_gives_up_when_the_character_cannot_be_downloaded()
    {
        var view = OpenOn(PirrosCostume, 3);
        Stage.Tap(view.buttonOpenFullScreen!.Node);
        FrameLoop.Run(60);
        DressupSetManager.GetData(3)!.MasterCostume!.collection_code = "0990001";
        Stage.Tap(view.buttonFulltoRotation!.Node);
        Stage.Run(() => !view.IsFullScreen, 3000);
        FrameLoop.Run(60);
        view.IsRotationMode.ShouldBeFalse();
        view.dressupMenuMng!.IsActive.ShouldBeTrue();
        EventSystemInstance.Enabled.ShouldBeTrue();
        BackButtonManager.BackStop.ShouldBeFalse();
        Faults.Remove("bundle emote/chara099: DownloadFailed").ShouldBeTrue();
    }
}
