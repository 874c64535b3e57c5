namespace Tests.Client;

using Common.Modal;
using Engine;
using KITRA;
using KITRA.App;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.EventList;
using KITRA.SceneHome.UI.NoticeWid;
using Shouldly;
using Tests.Screens;
using VemraUtil.Emote;
using Xunit;
using Home = KITRA.SceneHome.SceneHome;
using Person = KITRA.SceneHome.Character.CharacterManager;
using Quest = KITRA.SceneQuest.SceneQuest;

/// <summary>What home makes of the server's data and of the saved layout.</summary>
public sealed class ArrivalTests() : HomeStage("veteran")
{
    static Person Speaker => Scenes.Active.Roots.Select(root => root.GetBelow<Person>()).First(person => person != null)!;

    static IEnumerable<NoticeBar> Bars => NoticeWidManager.Instance.barRoot!.GetAll<NoticeBar>().Where(bar => bar.Node.Active);

    [Fact]
    public void A_damaged_layout_is_mended()
    {
        ComeHome();
        var layout = SaveData.Instance.layoutMng;
        layout.LayoutLefts[0].appType = (HomeIcon)77;
        layout.LayoutLefts.Add(new(HomeIcon.Chat, 4, 0, 0));
        layout.LayoutRights.Add(new(HomeIcon.Quest, 1, 1, 1));
        layout.LayoutRights.RemoveAll(icon => icon.appType == HomeIcon.Mail);
        Return();
        Settle();
        layout.LayoutLefts.Select(icon => icon.appType).ShouldBe([HomeIcon.Phone, HomeIcon.Chat, HomeIcon.Zevevida]);
        layout.LayoutRights.Count(icon => icon.appType == HomeIcon.Quest).ShouldBe(1);
        AppMenuManager.GetIcon(HomeIcon.Mail).ShouldNotBeNull();
    }

    [Fact]
    public void Events_that_began_since_the_grid_was_built_are_announced_and_re_runs_share_a_folder()
    {
        ComeHome();
        AppMenuManager.GetIcon(HomeIcon.Eventlist).ShouldBeNull();
        var known = ResponseCache.InfoGetHomeData!.event_icon;
        foreach (var past in ResponseCache.EventGetRevivalList!.revival_event.list!.Take(2))
            Send(new EventStartRevivalEvent { post_data = { event_id = past.event_id } });
        EventIconManager.Set(known);
        // Late, so that the grid is built from what was known before.
        Server.Spoil("info/getHomeData", "late", 1);
        Return();
        Stage.Run(() => Dialog != null, 6000);
        Dialog!.textSentence!.Value.ShouldBe(LocalizeManager.Get("HOME_UPDATEICON_TEXT"));
        Settle();

        var folder = AppMenuManager.GetIcon(HomeIcon.Eventlist).ShouldNotBeNull();
        AppMenuManager.ShowPageOf(folder);
        Stage.Tap(folder.Node);
        FrameLoop.Run(30);
        EventListUI.Instance!.Icons!.Count.ShouldBe(3, "two events and the re-run app");

        Stage.Tap(EventListUI.Instance.Icons[^1].Node);
        Stage.Run(() => AppSceneManager.NumExecuteAppScenes(true) > 0 && !AppSceneManager.IsBusy, 6000);
        Stage.Press(Key.Escape);
        Stage.Run(() => AppSceneManager.NumExecuteAppScenes(true) == 0 && EventListUI.Instance.canvas.Node.ActiveInTree, 6000);
        FrameLoop.Run(120);
        BlurEffect.All.ShouldContain(blur => blur.Enabled && blur.Size > 0, "the room stays behind the list");
        Stage.Press(Key.Escape);
        Stage.Run(() => Home.TakesTaps);
    }

    [Fact]
    public void New_event_icons_wait_until_a_call_is_over()
    {
        const int call = 12061;
        ComeHome();
        var known = ResponseCache.InfoGetHomeData!.event_icon;
        Send(
            new EventStartRevivalEvent
            {
                post_data = { event_id = ResponseCache.EventGetRevivalList!.revival_event.list![0].event_id },
            }
        );
        EventIconManager.Set(known);
        CallCollectionManager.Set(
            new() { list = [new() { collection_id = call, release_datetime = GameTimer.Now.ToDateText() }] }
        );
        Server.Spoil("info/getHomeData", "late", 1);
        Return();
        Stage.Run(() => HomeSystem.IsPlayPhoneNow, 6000);
        while (HomeSystem.IsPlayPhoneNow)
        {
            Dialog.ShouldBeNull();
            FrameLoop.Run(1);
        }
        Stage.Run(() => Dialog != null, 6000);
        Settle();
    }

    [Fact]
    public void Notices_raised_on_the_way_home_all_pop_up()
    {
        ComeHome();
        Stage.Run(() => !NoticeWidManager.IsToastShown, 6000);
        Server.Spoil("info/getHomeData", "late", 1);
        Return();
        ToastType[] raised = [ToastType.JobColumns, ToastType.Collection, ToastType.Zuderirir];
        foreach (var type in raised)
            NoticeWidManager.AddNotice(type, 0, 0);
        var seen = new HashSet<string>();
        for (var frame = 0; frame < 3000; frame++)
        {
            FrameLoop.Run(1);
            if (NoticeWidManager.Instance.noticeToast is { IsShowing: true, toastInfo.textNotice.Value: var text })
                seen.Add(text);
        }
        // The home data may bring others, such as a free letter.
        raised
            .Select(type => ToastInfo.CreateInGameNoticeInfo(type, default, default, false, 0, 0)!.message)
            .ShouldBeSubsetOf(seen);
    }

    [Fact]
    public void A_notice_can_be_read_before_the_next_takes_its_place_and_that_be_seen_before_it_takes_a_click()
    {
        ComeHome();
        Stage.Run(() => !NoticeWidManager.IsToastShown, 6000);
        NoticeWidManager.AddNotice(ToastType.WeekQuest, 0, 0);
        NoticeWidManager.AddNotice(ToastType.Zuderirir, 0, 0);
        var bar = NoticeWidManager.Instance.noticeToast!;
        Stage.Run(() => bar.IsShowing, 6000);
        var first = bar.toastInfo.textNotice.Value;
        var since = Clock.Time;
        Stage.Run(() => bar.toastInfo.textNotice.Value != first);
        (Clock.Time - since).ShouldBeGreaterThan(KITRA.Adv.ReadingPace.SecondsFor(first));
        InputSystem.IsTooSoon(bar.buttonNoticeToast.Node).ShouldBeTrue();
    }

    [Fact]
    public void Notices_come_in_the_order_in_which_they_were_raised_and_again_if_a_dialog_broke_them_off()
    {
        ComeHome();
        Stage.Run(() => !NoticeWidManager.IsToastShown, 6000);
        var bar = NoticeWidManager.Instance.noticeToast!;
        var first = ToastInfo.CreateInGameNoticeInfo(ToastType.WeekQuest, default, default, false, 0, 0)!.message;
        // An answer between them has set the clock back within its second, and the second is known to the server sooner.
        var second = GameTimer.ServerBaseTime;
        Server.Spoil("info/setToast", "late", 1);
        using (new Hold(Off.Notices))
        {
            NoticeWidManager.AddNotice(ToastType.WeekQuest, second.AddSeconds(.8), 0, 0);
            NoticeWidManager.AddNotice(ToastType.Zuderirir, second.AddSeconds(.1), 0, 0);
            Stage.Run(() => !NetworkManager.IsConnecting, 6000);
        }
        GameTimer.SettingServerBaseTime(second.ToDateText());
        Stage.Run(() => bar.IsShowing);
        bar.toastInfo.textNotice.Value.ShouldBe(first);

        // It has been read once it was in view for long enough in all.
        var share = KITRA.Adv.ReadingPace.SecondsFor(first) * .6;
        for (var time = 0; time < 2; time++)
        {
            Stage.Run(() => bar.IsShowing);
            bar.toastInfo.textNotice.Value.ShouldBe(first);
            var since = Clock.Time;
            Stage.Run(() => Clock.Time > since + share);
            using (new Hold(Off.Notices))
                Stage.Run(() => !bar.IsShowing);
        }
        Stage.Run(() => bar.IsShowing);
        bar.toastInfo.textNotice.Value.ShouldNotBe(first);
    }

    [Fact]
    public void The_notice_of_a_chat_says_who_writes()
    {
        const int wendels = 23041;
        ComeHome();
        ToastInfo
            .CreateInGameNoticeInfo(ToastType.Chat, default, default, false, wendels, 0)!
            .message.ShouldStartWith("Wendel: good evening.");
    }

    [Fact]
    public void Free_letters_whose_number_is_told_have_one_notice()
    {
        const int board = 2;
        static bool IsTold(ToastType type) =>
            Bars.Any(bar => bar.NoticeInfo.toast_type == type && bar.NoticeInfo.optionId == board);
        ComeHome();
        NoticeWidManager.AddNotice(ToastType.FreeGacha, board, 0);
        Stage.Run(() => IsTold(ToastType.FreeGacha), 6000);
        NoticeWidManager.AddNotice(ToastType.CountGacha, board, 3);
        Stage.Run(() => IsTold(ToastType.CountGacha), 6000);
        IsTold(ToastType.FreeGacha).ShouldBeFalse();
    }

    [Fact]
    public void A_notice_goes_when_its_free_letter_was_opened()
    {
        static bool IsTold() => Bars.Any(bar => bar.NoticeInfo.toast_type == ToastType.FreeGacha);
        ComeHome();
        Stage.Run(IsTold, 6000);
        var board = GachaDataManager.Get("after_supper", false)!.Data!;
        Send(new GachaBuy { post_data = { mode_id = board.mode.First(mode => mode.IsFree).id } });
        Stage.Tap(NoticeWidManager.Instance.noticeToast!.buttonNoticeWid.Node);
        Stage.Run(() => NoticeWidManager.IsOpen);
        FrameLoop.Run(60);
        IsTold().ShouldBeFalse();
    }

    [Fact]
    public void A_notice_counts_the_free_letters_that_are_left()
    {
        static NoticeBar? Told() => Bars.FirstOrDefault(bar => bar.NoticeInfo.toast_type == ToastType.CountGacha);
        ComeHome();
        Stage.Run(() => Told() != null, 6000);
        var board = GachaDataManager.Get(Told()!.NoticeInfo.optionId, false)!.Data!;
        Send(new GachaBuy { post_data = { mode_id = board.mode.First(mode => mode is { IsCountFree: true, IsFree: true }).id } });
        Stage.Tap(NoticeWidManager.Instance.noticeToast!.buttonNoticeWid.Node);
        Stage.Run(() => NoticeWidManager.IsOpen);
        Told()!.noticeMenu.content.textNotice.Value.ShouldEndWith(": 2");
    }

    [Fact]
    public void The_first_arrival_on_a_new_day_shows_that_days_programme()
    {
        const int thursdaysPopup = 3;
        ComeHome();
        PopupDataManager.Get(thursdaysPopup).ShouldBeNull();
        Server.MoveClock(TimeSpan.FromDays(1));
        Send(new UserGetConfig()); // tells the time
        Return();
        Stage.Run(() => HomeSystem.IsExistInstance);
        PopupDataManager.Get(thursdaysPopup).ShouldNotBeNull();
        Settle();
        CustomDataManager.IsNeedSync().ShouldBeFalse();
    }

    [Fact]
    public void An_event_that_turns_while_home_stays_open_is_announced_there()
    {
        ComeHome();
        var before = EventIcons();
        Server.MoveClock(new DateTime(2027, 1, 18, 3, 30, 0) - GameTimer.Now);
        Send(new UserGetConfig()); // tells the time
        Stage.Run(() => Dialog != null, 3000);
        Dialog!.textSentence!.Value.ShouldBe(LocalizeManager.Get("HOME_UPDATEICON_TEXT"));
        Stage.Tap(Dialog.buttonPositive.Node);
        Stage.Run(() => SeriesVeil.IsShown, 60); // home does not light up before it is covered
        Settle();
        EventIcons().ShouldNotBe(before);
        CustomDataManager.IsNeedSync().ShouldBeFalse();

        static int[] EventIcons() => [.. AppMenuManager.EventIcons.Select(icon => icon.EventID)];
    }

    [Theory]
    [InlineData(CollectionType.Still)]
    [InlineData(CollectionType.MovieStill)]
    public void A_still_takes_the_place_of_the_model_and_speaks(CollectionType type)
    {
        ComeHome();
        var who = Person.CharacterId;
        var still = ResponseCache.MetaGetData!.master_collection.list!.First(row =>
            row.collection_type == (int)type && row.GetCharaId() == who
        );
        Send(new CharacterSetCollection { post_data = { character_id = who, collection_id = still.collection_id } });
        Send(new InfoGetHomeData());
        Return();
        Stage.Run(() => HomeUI.IsPlayMessaging, 3000);
        FrameLoop.Run(120);
        (type == CollectionType.Still ? Person.IsStill : Person.IsMovieStill).ShouldBeTrue();
    }

    [Fact]
    public void Whoever_has_said_a_line_stands_at_ease_once_it_has_been_read()
    {
        ComeHome();
        var body = Speaker.characterPos.GetBelow<LayeredCharacter>();
        string Arms() => EmotePlayerBase.GetTimeLineByOrderType(body, EmotePlayerBase.TimelineType.CHANGED_ARM);
        bool IsAtEase() => Arms() == EmotePlayerBase.DefaultChangeArmMotion || Arms().EndsWith("toA", StringComparison.Ordinal);
        // Not every line has a gesture that lasts.
        Stage.Run(
            () =>
            {
                if (!HomeUI.IsMessageBeingRead)
                    Person.PlayTouchedCharaAnimation(false);
                return !IsAtEase();
            },
            6000
        );
        Stage.Run(IsAtEase, 1000);
        HomeUI.IsMessageBeingRead.ShouldBeFalse();
    }

    [Fact]
    public void Nobody_tells_of_their_own_missed_call()
    {
        ComeHome();
        bool Tells(bool isOwnCall)
        {
            var call = ResponseCache.MetaGetData!.master_phone.list!.First(row =>
                row.character_id == Person.CharacterId == isOwnCall
            );
            PhoneDataManager.Set(new() { history_list = [new() { id = call.collection_id }] });
            return Speaker.IsClearedCondition(new() { conditionBranch = "induction_phone" });
        }
        Tells(isOwnCall: true).ShouldBeFalse();
        Tells(isOwnCall: false).ShouldBeTrue();
    }

    [Fact]
    public void The_first_victory_is_spoken_of_before_all_else_and_once()
    {
        ComeHome();
        SaveData.Instance.userData.IsFirstVictoryNews = true;
        var said = Speaker.SearchReactionData("returned");
        said.ShouldEndWith("first_victory");
        Speaker.SearchReactionData("returned").ShouldNotBe(said);
    }

    [Fact]
    public void Notices_come_back_after_a_restart_unless_they_were_discarded()
    {
        Server.MoveClock(TimeSpan.FromHours(12));
        ComeHome();
        Stage.Run(() => !NoticeWidManager.IsToastShown, 6000);
        var kept = Bars.Select(bar => bar.NoticeInfo.toast_type).Where(type => type != ToastType.Cms).ToArray();
        kept.ShouldNotBeEmpty();
        Bars.Single(bar => bar.NoticeInfo.IsCms).deleteMenu!.button!.Clicked.Invoke();
        Stage.Run(() => !NetworkManager.IsConnecting);

        ComeHome();
        Stage.Run(() => !NoticeWidManager.IsToastShown, 6000);
        Bars.Select(bar => bar.NoticeInfo.toast_type).ShouldBe(kept, ignoreOrder: true);
    }

    [Fact]
    public void An_interrupted_visit_is_offered_until_its_deletion_is_confirmed()
    {
        static void Answer(string question, bool yes)
        {
            Stage.Run(
                () => Dialog?.textSentence!.Value.EndsWith(LocalizeManager.Get(question), StringComparison.Ordinal) == true,
                3000
            );
            // A tap that comes too soon is not heard.
            FrameLoop.Run(30);
            Stage.Tap((yes ? Dialog!.buttonPositive : Dialog!.buttonNegative)!.Node);
        }

        ComeHome();
        Send(new SuggestionStart { post_data = { suggestion_id = SuggestionSaveDataManager.StartSuggestionID } });
        TapTitle();
        Answer("HOME_FOUND_SKINSHIP_SAVE_DATA", false);
        Answer("HOME_WARNING_DELETE_SKINSHIP_SAVE_DATA", false);
        Answer("HOME_FOUND_SKINSHIP_SAVE_DATA", false);
        Answer("HOME_WARNING_DELETE_SKINSHIP_SAVE_DATA", true);
        Settle();
        Send(new InfoGetHomeData());
        ResponseCache.InfoGetHomeData!.suggestion_save.suggestion_status.ShouldNotBe(1);
    }
}

/// <summary>What home tells a player for whom a chapter has just opened.</summary>
public sealed class ChapterNoticeTests() : HomeStage("played")
{
    [Fact]
    public void A_new_chapter_is_told_on_the_storys_map_but_not_on_an_events()
    {
        static bool IsTold(ToastType type) =>
            NoticeWidManager.Instance.noticeToast is { IsShowing: true, toastInfo.textNotice.Value: var text }
            && text == ToastInfo.CreateInGameNoticeInfo(type, default, default, false, 0, 0)!.message;
        static void OpenMap(string quest)
        {
            Quest.Option.SetBootInfo(quest, 1, 1, Quest.NoPart, isInitialize: true);
            Stage.Load(SceneId.SceneQuest);
        }

        ComeHome();
        Stage.Run(() => !NoticeWidManager.IsToastShown, 6000);
        OpenMap(MasterQuestDataManager.GetQuestCode(EventDataManager.GetNowOpenEvents(true)![0].Data!.quest_id));
        NoticeWidManager.AddNotice(ToastType.Chapter, 0, 0);
        FrameLoop.Run(60);
        NoticeWidManager.AddNotice(ToastType.JobColumns, 0, 0);
        Stage.Run(
            () =>
            {
                IsTold(ToastType.Chapter).ShouldBeFalse();
                return IsTold(ToastType.JobColumns);
            },
            6000
        );
        OpenMap(Quest.MainQuest);
        Stage.Run(() => IsTold(ToastType.Chapter), 6000);
    }
}
