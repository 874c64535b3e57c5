namespace Tests.Client;

using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneBirthday.EmoteChara;
using KITRA.SceneBirthday.Loader;
using KITRA.SceneCardStory;
using KITRA.SceneCardStory.Data;
using KITRA.SceneCardStory.Top;
using KITRA.SceneHome.App;
using KITRA.SceneZuderIrir;
using Shouldly;
using Tests.Screens;
using Xunit;
using Records = KITRA.Network.Response;

/// <summary>Card stories and videos against the real server.</summary>
public sealed class LibraryTests() : HomeStage("played")
{
    static CardData Card(string code) => CardStoryData.All().Single(card => card.CardCode == code);

    static T Open<T>(SceneId id, int on = 0)
        where T : Component
    {
        AppSceneManager.LoadAppScene(id, null, opening: new(on));
        FrameLoop.Run(1);
        Stage.Run(() => !AppSceneManager.IsBusy, 3000);
        return VemraUtil.Scene.SceneManager.CurrentScenes.OfType<T>().Last();
    }

    static void Drain()
    {
        FrameLoop.Run(40);
        Stage.Run(() => !NetworkManager.IsConnecting, 3000);
    }

    [Fact]
    public void A_bond_that_opens_a_first_story_is_told_once_and_likes_need_no_card()
    {
        ComeHome();
        var notices = SaveData.Instance.noticeMng;
        var card = Card("grum_ur");
        card.IsOpenable1().ShouldBeFalse();
        notices.Get((int)ToastType.AddCardStory).ShouldBeNull();
        var grown = new Records.Character
        {
            list =
            [
                new()
                {
                    id = card.responseCard.character_id,
                    ll = 5,
                    lp = 400,
                },
            ],
        };

        grown.Cache();
        card.IsOpenable1().ShouldBeTrue();
        notices.Get((int)ToastType.AddCardStory).ShouldNotBeNull();
        notices.datas.Clear();
        grown.Cache();
        notices.Get((int)ToastType.AddCardStory).ShouldBeNull();

        Card("keddo_sr").IsHave().ShouldBeFalse();
        Card("keddo_sr").responseCard.IsLike = true;
        Drain();
        Send(new CharacterGetCardStory());
        CardStoryData.GetFavorites().ShouldBe([Card("keddo_sr")]);
    }

    [Fact]
    public void Cards_just_drawn_are_new_at_once_and_still_after_the_server_was_asked()
    {
        const int tenLetters = 302;
        static List<string> News() => CardStoryData.All().FindAll(card => card.IsNew).ConvertAll(card => card.CardCode);
        ComeHome();
        var app = Open<SceneCardStory>(SceneId.SceneCardStory);
        List<string> Ribbons() =>
            [
                .. app
                    .Node.GetAll<CardView>(hidden: false)
                    .Where(tile => tile.goMarkNew.Active)
                    .Select(tile => tile.Card!.CardCode),
            ];
        var before = News();
        Ribbons().ShouldBeSubsetOf(before);

        // Another app lies over this one while the letters are opened.
        app.goCardStoryRoot.Active = false;
        Send(new GachaBuy { post_data = { mode_id = tenLetters } });
        app.goCardStoryRoot.Active = true;
        var drawn = News();
        Ribbons().Except(before).ShouldNotBeEmpty();
        Send(new CharacterGetCardStory());
        News().ShouldBe(drawn);
    }

    [Fact]
    public void A_story_that_was_opened_and_not_read_to_its_end_stands_in_front()
    {
        ComeHome();
        var card = Card("tavrin_ssr");
        Send(new ScenarioOpen { post_data = { scenario_id = card.Story(0)!.scenario_id } });
        Open<SceneCardStory>(SceneId.SceneCardStory);
        CardOrder.Leading[0].ShouldBe(card.responseCard.card_id);
    }

    [Fact]
    public void Without_keys_a_later_story_offers_them_and_stays_shut()
    {
        ComeHome();
        Send(new ScenarioOpen { post_data = { scenario_id = Card("tavrin_ssr").Story(0)!.scenario_id } });
        Send(new CharacterGetCardStory());
        var app = Open<SceneCardStory>(SceneId.SceneCardStory);
        var key = ResponseCache.MetaGetData!.GetItems((int)ItemType.CardStory)![0].item_id;
        new Records.Item { list = [new() { id = key }] }.Cache();

        app.SelectStory(Card("tavrin_ssr"), 1, new(0, null));
        Drain();
        Drain();
        KITRA.Shop.Modal.Manager.Instance.Node.GetBelow<KITRA.Shop.Modal.ModalBuy>(hidden: false).ShouldNotBeNull();
        Stage.Press(Key.Escape);
        Drain();
        Card("tavrin_ssr").Story(1)!.is_get.ShouldBe(0);
        InputSystem.Enabled.ShouldBeTrue();
    }

    [Fact]
    public void New_keys_are_told_of_and_the_notice_opens_on_the_card_whose_story_they_open()
    {
        ComeHome();
        Send(new ScenarioOpen { post_data = { scenario_id = Card("tavrin_ssr").Story(0)!.scenario_id } });
        var key = ResponseCache.MetaGetData!.GetItems((int)ItemType.CardStory)![0].item_id;
        static void Own(int item, int count) => new Records.Item { list = [new() { id = item, free_count = count }] }.Cache();
        Own(key, 0);
        CardStoryNotice.Reset();
        Send(new CharacterGetCardStory());

        Own(key, 9);
        var card = SaveData.Instance.noticeMng.Get((int)ToastType.NewCardStory)!.optionID;
        var app = Open<SceneCardStory>(SceneId.SceneCardStory, card);
        app.topVC.IsOpenDetail.ShouldBeTrue();
        app.topVC.RowOf(CardStoryData.GetCardData(card)!).ShouldNotBeNull();
    }

    [Fact]
    public void Shelves_hold_every_card_once_never_repeat_their_shape_and_keep_it()
    {
        ComeHome();
        var order = new CardOrder();
        CardOrder.Leading = [];
        for (var count = 0; count <= CardStoryData.All().Count; count++)
        {
            var cards = CardStoryData.All()[..count];
            order.SetOrder(cards, 0, "");
            order.groups.SelectMany(group => group.cards).OfType<CardData>().ShouldBe(cards);
            order.groups.Zip(order.groups.Skip(1)).ShouldAllBe(pair => pair.First.groupKind != pair.Second.groupKind);
            order.groups.ShouldAllBe(group =>
                group.groupKind != CardOrder.GroupKind.RightBig || !Enumerable.Contains(group.cards, null)
            );
            var shapes = order.groups.ConvertAll(group => group.groupKind);
            order.SetOrder(cards, 0, "");
            order.groups.ConvertAll(group => group.groupKind).ShouldBe(shapes);
        }
    }

    [Fact]
    public void A_video_goes_on_where_it_was_left_and_survives_failures()
    {
        ComeHome();
        var list = Open<SceneZuderIrir>(SceneId.SceneZuderIrir).zuderIrirVC;
        var player = list.zuderIrirPlayer;
        var opening = MovieDataManager.Get(1)!;
        void Start()
        {
            Stage.Tap(list.Node.Find("film_opening", hidden: false)!);
            Stage.Run(() => player.IsActive);
        }
        void Leave()
        {
            Stage.Press(Key.Escape);
            Drain();
            player.IsActive.ShouldBeFalse();
            Dialog.ShouldBeNull();
        }
        Start();
        FrameLoop.Run(1000);
        Leave();
        var watched = opening.Data!.progress;
        watched.ShouldBeInRange(20, 80);

        // Closed before it has loaded, it neither complains nor forgets the place.
        Start();
        Leave();
        opening.Data.progress.ShouldBe(watched);

        MediaPlayer.ForcedError = "broken";
        try
        {
            Start();
            Stage.Run(() => Dialog != null);
        }
        finally
        {
            MediaPlayer.ForcedError = null;
        }
        Faults.RemoveAll(line => line.Contains("broken")).ShouldBe(1);
        Drain();
        Stage.Tap(Dialog!.Node.Find("buttonPositive")!);
        Stage.Run(() => player.displayUGUI.Player is { IsPlaying: true });
        var film = player.displayUGUI.Player!;
        (film.Position * 100 / film.Length).ShouldBe(watched, 2);
        Drain();
        Leave();

        opening.Master!.end = "2020-01-01 00:00:00 +00:00";
        Stage.Tap(list.Node.Find("film_opening", hidden: false)!);
        Drain();
        Dialog.ShouldNotBeNull();
        Leave();
        list.Node.Find("film_opening", hidden: false).ShouldBeNull();
    }
}

public sealed class BirthdayTableTests
{
    [Theory]
    [InlineData(LanguageId.Japanese, "一", "二")]
    [InlineData(LanguageId.Korean, "two")]
    public void Lines_come_in_the_players_language_or_else_in_English(LanguageId language, params string[] lines)
    {
        var rows = UserBirthdayCSVLoader.CacheLoadedString(
            "ボイス1\tキャラクターID\tセリフテキスト1\t2\tセリフテキスト1 en\t2\tボイス2\nhello\t7\t一\t二\t\ttwo\t\n"
        );
        var table = new CharaActionDataManager(rows, language);
        table.Words(7).ShouldBe(lines);
        table.VoicePath(7).ShouldBe(["hello"]);
    }
}
