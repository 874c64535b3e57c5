namespace Tests.Client;

using System.Collections;
using Engine;
using KITRA.App;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Modal;
using KITRA.Modal.Pickup;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.Relation;
using KITRA.Sale;
using KITRA.Sale.Modal;
using KITRA.SceneQuest.UI;
using KITRA.SceneQuest.UI.Event;
using Shouldly;
using Tests.Screens;
using VemraUtil.Scene;
using Xunit;
using MovieStatus = VemraUtil.MoviePlayer.MovieStatus;

/// <summary>The shared icons, cards and dialogs while the content server is away.</summary>
public sealed class WidgetTests : IDisposable
{
    const int Tea = 5,
        Key = 6,
        Card = 1011,
        Scrap = 11011,
        Music = 70,
        Film = 71;

    readonly Stage stage = new();

    public WidgetTests()
    {
        ResponseCache.MetaGetData = new();
        var master = ResponseCache.MetaGetData;
        master.master_item.list =
        [
            new()
            {
                item_id = Tea,
                item_type = (int)ItemType.Ap,
                title = "Tea",
            },
            new()
            {
                item_id = Key,
                item_type = (int)ItemType.Cheering,
                title = "Key",
            },
        ];
        master.master_collection.list =
        [
            new()
            {
                collection_id = Music,
                collection_type = (int)CollectionType.Bgm,
                title = "Song",
            },
            new() { collection_id = Film, collection_type = (int)CollectionType.Movie },
        ];
        master.master_chara_card.list =
        [
            new()
            {
                card_id = Card,
                card_code = "one",
                chara_id = 1,
                rarity = 4,
                is_movie_still = 1,
                type_pride = 1,
            },
        ];
        master.master_fragment.list =
        [
            new()
            {
                item_id = Scrap,
                card_id = Card,
                card_type = 1,
                need_num = 10,
            },
        ];
        master.master_character.list =
        [
            new()
            {
                character_id = 1,
                no = 1,
                title = "Tavrin",
            },
        ];
        master.master_ll.list = [.. new[] { 100, 250, 500 }.Select((end, i) => new MasterLl.List { ll = i + 1, need_exp = end })];
        Stage.Load(SceneId.Test_SceneHomeApp);
    }

    public void Dispose() => stage.Dispose();

    static T Make<T>(string template)
        where T : Component => Templates.Load<T>(template, ModalManager.Instance.Node)!;

    static T Opened<T>()
        where T : Component
    {
        Stage.Run(ModalManager.IsOpen<T>);
        FrameLoop.Run(30);
        return ModalManager.ObjectList.Last(node => node.Exists()).Get<T>()!;
    }

    [Fact]
    public void A_picture_that_comes_after_a_newer_request_is_dropped()
    {
        var card = Make<CardSUI>("ui/CardS");
        var older = PictureRequest.Begin(card.image, card.imageDefault!.Node);
        var newer = PictureRequest.Begin(card.image, card.imageDefault.Node);
        var picture = Engine.Assets.Texture("icons/gem");
        newer.FadeIn(picture);
        older.FadeIn(Engine.Assets.Texture("icons/token"));
        FrameLoop.Run(20);
        (card.image!.Texture, card.image.Alpha, card.imageDefault.Node.Active).ShouldBe((picture, 1, false));
    }

    [Theory]
    [
        InlineData(Tea, 15000, -1, -1, "Owned: 9,999"),
        InlineData(Key, 15000, -1, -1, "Owned: 15,000"),
        InlineData(Key, 15000, -1, 99, "Owned: 99")
    ]
    [
        InlineData(Key, 3, 5, -1, "<color=#E8705A>3</color>/5"),
        InlineData(Key, 5, 5, -1, "5/5"),
        InlineData(Key, 100, 200, 99, "99/99")
    ]
    public void An_item_icon_caps_its_counts_and_marks_a_shortage(int item, int have, int need, int cap, string text)
    {
        var icon = Make<ItemSUI>("ui/Item");
        icon.Init(item, 0, have, need, shortageIsRed: true, setVisibleLimit: cap);
        icon.numHaveText!.Value.ShouldBe(text);
    }

    [Fact]
    public void A_reused_item_icon_keeps_nothing_of_what_it_showed()
    {
        var icon = Make<ItemSUI>("ui/Item");
        icon.Init(Key, 3, 2);
        icon.Init(Film);
        icon.Node.Active.ShouldBeFalse();
        icon.Init(Music);
        (icon.Node.Active, icon.countBand!.Node.Active).ShouldBe((true, false));
        icon.button!.Clicked.Invoke();
        Opened<ModalDetailItem>().textItemName!.Value.ShouldBe("Song");
    }

    [Theory, InlineData(3), InlineData(8)]
    public void The_takings_show_every_reward_of_a_win_without_scrolling(int rewards)
    {
        var dialog = Make<QuickClearResultModalUI>("Quest/QuickClearResult");
        dialog.Initialize([new() { reward = [.. Enumerable.Repeat(new BattleResult.List.Reward { id = Key }, rewards)] }], null);
        FrameLoop.Run(5);
        var last = dialog.Node.GetAll<RewardBarUI>().Last(bar => bar.Node.Active).Node;
        var row = last.GetAbove<ScrollView>()!.Node;
        row.ToLocal(last.ToWorld(new(last.Rect.Right, 0))).X.ShouldBeLessThanOrEqualTo(row.Rect.Right);
        dialog.frame.Width.ShouldBeLessThan(Screen.Width);
    }

    [Fact]
    public void A_card_whose_picture_and_still_fail_keeps_its_placeholder_and_uses_no_still()
    {
        SaveData.Instance.userData.IsStillOn = true;
        var card = Make<CardLUI>("ui/CardL");
        card.Init(CardLUI.Type.CharacterNoUser, Card);
        FrameLoop.Run(10);
        (card.imageDefault!.Node.Active, card.stillObj!.Node.Active, CardLUI.isloading).ShouldBe((true, false, false));
        card.Node.Active = false;
        card.Face.Data!.GetUseMovieStillNum(0).ShouldBe(0);
    }

    [Theory, InlineData(9, false), InlineData(10, true)]
    public void The_scrap_dialog_offers_the_card_only_with_enough_and_calls_back_once(int held, bool isOffered)
    {
        List<string> calls = [];
        ModalManager.OpenCompositeCardPartsDetail(
            new(new() { item_id = Scrap, have_num = held }),
            () => calls.Add("close"),
            () => calls.Add("compose")
        );
        var dialog = Opened<ModalCardParts>();
        dialog.compositeButton!.Node.Active.ShouldBe(isOffered);
        Stage.Tap(dialog.buttonClose!.Node);
        dialog.compositeButton.Get<Engine.Button>()!.Clicked.Invoke();
        dialog.buttonBg!.button!.Clicked.Invoke();
        Stage.Run(() => !dialog.Exists(), 60);
        calls.ShouldBe(["close"]);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Places_are_to_be_tapped_only_where_one_is_open(bool isOpen)
    {
        var place = new TargetAccess.Target.Access { access_type = (int)TaAccessType.Present, is_able = isOpen ? 1 : 0 };
        var dialog = ModalManager.OpenHowToGetCardFragment(Card, [place])!;
        dialog.purposeText.Value.Contains(LocalizeManager.Get("HOWTOGET_CARD_MESSAGE")).ShouldBe(isOpen);
    }

    [Theory, InlineData(1, true), InlineData(-1, false)]
    public void A_surprise_offer_that_ended_while_it_waited_does_not_open(int hoursLeft, bool opens)
    {
        var close = GameTimer.Now.AddHours(hoursLeft).ToDateText();
        new Shop { list = [new() { shop_type = (int)ShopType.Special }] }.Cache();
        SceneManager.StartCoroutineByInstance(GuerillaSaleController.Execute([new() { sale_id = 1, close = close }]));
        FrameLoop.Run(60);
        ModalManager.IsOpen<ModalSale>().ShouldBe(opens);
    }

    [Theory]
    [InlineData(1, 80, 10, "1", .9f), InlineData(1, 80, 20, "2", 0), InlineData(1, 80, 220, "3", .2f)]
    [InlineData(3, 200, 5000, "4", 1), InlineData(4, 0, 50, "4", 1)]
    public void The_bond_toast_fills_across_levels_stops_at_the_top_and_outlives_the_scene(
        int level,
        int points,
        int gain,
        string reached,
        float share
    )
    {
        CharacterManager.Set(new() { list = [new() { id = 1, ll = level }] });
        RelationInfoUI.Create(99, 10, 0, 1);
        RelationInfoUI.Create(1, gain, points, level);
        var toast = RelationInfoUI.Instance!;
        Stage.Load(SceneId.Test_SceneHomeApp);
        var isAnnounced = false;
        Stage.Run(
            () =>
            {
                isAnnounced |= toast.relationLevelUpObj!.Node.ActiveInTree;
                return !toast.Exists();
            },
            6000
        );
        toast.relationLevelText!.Value.ShouldBe(reached);
        toast.relationGauge!.Share.ShouldBe(share, .001);
        isAnnounced.ShouldBe(reached != $"{level}");
    }

    static bool AreBondsTold()
    {
        var toast = RelationInfoUI.Instance!;
        for (var frame = 0; frame < 300 && !toast.anim.Node.ActiveInTree; frame++)
            FrameLoop.Run(1);
        return toast.anim.Node.ActiveInTree;
    }

    [Fact]
    public void Bonds_broken_off_by_a_duel_are_told_after_it_with_those_of_the_duel()
    {
        CharacterManager.Set(new() { list = [new() { id = 1, ll = 1 }, new() { id = 2, ll = 1 }] });
        Stage.Load(SceneId.Test_SceneHomeApp);
        RelationInfoUI.Create(1, 10, 0, 1);
        AreBondsTold().ShouldBeTrue();
        Stage.Load(SceneId.SceneBattle);
        RelationInfoUI.Create(2, 10, 0, 1);
        RelationInfoUI.Create(1, 10, 10, 1);
        FrameLoop.Run(30);
        AreBondsTold().ShouldBeFalse();
        Stage.Load(SceneId.Test_SceneHomeApp);
        AreBondsTold().ShouldBeTrue();
        RelationInfoUI.Instance!.gainText.Value.ShouldBe("+20");
    }

    [Theory]
    [
        InlineData(true, true, TaAccessType.Hunt),
        InlineData(true, false, TaAccessType.Gacha),
        InlineData(false, false, TaAccessType.Hunt)
    ]
    public void A_featured_card_names_an_open_route_first_and_then_an_event(bool isBoardOpen, bool isHuntOpen, TaAccessType shown)
    {
        static TargetAccess.Target Route(TaTargetType target, int id, TaAccessType type, bool isOpen) =>
            new()
            {
                target_type = (int)target,
                id = id,
                access = [new() { access_type = (int)type, is_able = isOpen ? 1 : 0 }],
            };
        var appeal = new AppealCard { list = [new() { id = 404 }, new() { id = Card }] };
        appeal.target_access.target =
        [
            Route(TaTargetType.Card, Card, TaAccessType.Gacha, isBoardOpen),
            Route(TaTargetType.Item, Scrap, TaAccessType.Hunt, isHuntOpen),
        ];
        ICardData.ListOf(appeal).ShouldHaveSingleItem().Access!.access_type.ShouldBe((int)shown);
    }

    [Fact]
    public void A_movie_that_will_not_play_can_be_tried_again_and_skipped()
    {
        var tries = 0;
        IEnumerator Prepare(string path, Action<MovieStatus> onPrepared, string filePath)
        {
            tries++;
            onPrepared(MovieStatus.ErrorVideo);
            yield break;
        }
        KITRA.Common.Loading.LoadingManager.SetSimpleLoading(true);
        var load = SceneManager.StartCoroutineByInstance(CardMovieLoader.Load(Prepare, Card, bStreaming: true));
        Stage.Tap(Opened<ModalCommon>().buttonPositive!.Node);
        Stage.Run(() => tries == 2);
        Opened<ModalCommon>();
        Stage.Press(Engine.Key.Escape);
        Stage.Run(() => !load.IsRunning);
        tries.ShouldBe(2);
    }

    [Fact]
    public void A_failed_movie_download_is_told_and_started_again()
    {
        var load = SceneManager.StartCoroutineByInstance(
            CardMovieLoader._Load(
                (_, _, _) => throw new InvalidOperationException(),
                "http://127.0.0.1:1/a.mp4",
                false,
                false,
                "a.mp4"
            )
        );
        Stage.Run(ModalManager.IsOpen<ModalCommon>, 6000);
        var first = Opened<ModalCommon>();
        Stage.Tap(first.buttonPositive!.Node);
        Stage.Run(() => !first.Exists() && ModalManager.IsOpen<ModalCommon>(), 6000);
        load.IsRunning.ShouldBeTrue();
    }

    [Fact]
    public void A_blurred_still_whose_screen_was_just_destroyed_can_be_captured()
    {
        var dialog = Make<RewardConfirmModalUI>("Quest/Event/RewardConfirmModal");
        dialog.screenCaptureEffect.Capture();
        FrameLoop.Run(1);
        dialog.Node.Destroy();
        using var picture = Capture.Screen(scale: .1f);
        picture.Width.ShouldBeGreaterThan(0);
    }
}
