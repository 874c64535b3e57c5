namespace Tests.Client.Phone;

using Engine;
using KITRA.Adv.Data;
using KITRA.Chat.Room;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Phone.FriendList;
using KITRA.SceneChat;
using KITRA.SceneHome.App;
using Shouldly;
using Tests.Client.Story;
using Tests.Screens;
using VemraUtil.Scene;
using Xunit;

public sealed class MessengerTests : StoryStage
{
    const int TavrinsChat = 3011,
        TavrinsEntry = 23011;

    /// <summary>Stores a record on the server, as an earlier evening would have, and opens its room.</summary>
    SceneChat OpenWithRecord(string record)
    {
        LogIn();
        var call = new ScenarioBreak
        {
            post_data =
            {
                scenario_id = TavrinsChat,
                progress = 1,
                scenario_value = [new() { key = "ChatData", value = record }],
            },
        };
        call.Send(async: false);
        Stage.Run(() => call.IsFinished);
        SceneChat.PlayChat(TavrinsEntry);
        return WaitForMessenger(chat => chat.roomObj.IsOpen);
    }

    static SceneChat WaitForMessenger(Func<SceneChat, bool> isReady)
    {
        Stage.Run(() => !AppSceneManager.IsBusy && AppSceneManager.LatestScene() is SceneChat chat && isReady(chat), 3000);
        return (SceneChat)AppSceneManager.LatestScene()!;
    }

    static string RecordOf(int bubbles)
    {
        var log = new ChatData.Data { executeCommandId = 3 };
        for (var i = 0; i < bubbles; i++)
            log.AddMessage(i % 2, "Tavrin", $"@Line number {i}, which is long enough to be broken into two lines of its bubble.");
        return Json.Write(log);
    }

    [Fact]
    public void A_long_chat_comes_back_whole_but_shows_only_what_is_near_the_window()
    {
        var talk = OpenWithRecord(RecordOf(300)).roomObj.TalkVC!;

        talk.CurrentId.ShouldBeGreaterThanOrEqualTo(300);
        talk.IsWaitSelect().ShouldBeFalse();
        var shown = talk.Node.GetAll<TalkItem>(hidden: false).FindAll(item => item.goBody!.Active);
        shown.Count.ShouldBeInRange(3, 12);
        shown.ShouldContain(item => item.textMessage!.Value.Contains("299"));
        Faults.ShouldBeEmpty();
    }

    [Theory]
    [InlineData("{\"executeCommandId\":5,\"logs\":[{\"ty")]
    [InlineData("{\"executeCommandId\":5}")]
    public void A_damaged_record_starts_the_chat_anew(string record)
    {
        var talk = OpenWithRecord(record).roomObj.TalkVC!;

        Stage.Run(() => talk.CurrentId > 0);
        talk.Node.GetBelow<TalkItem>(hidden: false)!.textMessage!.Value.ShouldStartWith("THIS IS TAVRIN");
        Faults.RemoveAll(fault => fault.Contains("chat record"));
        Faults.ShouldBeEmpty();
    }

    [Fact]
    public void All_can_be_marked_as_read_only_while_something_is_unread()
    {
        LogIn();
        AppSceneManager.LoadAppScene(SceneId.SceneChat, null);
        var header = WaitForMessenger(chat => chat.header.OnAllRead != null).header;
        header.buttonAllRead.button!.IsInteractable.ShouldBeTrue();
        header.OnAllRead!();
        Stage.Run(ModalManager.IsOpen<ModalCommon>);
        Stage.Tap(ModalManager.ObjectList[^1].Get<ModalCommon>()!.buttonPositive!.Node);
        Stage.Run(() => !header.buttonAllRead.button.IsInteractable);
        Faults.ShouldBeEmpty();
    }

    [Fact]
    public void After_another_app_has_replaced_it_the_room_comes_back_under_its_past_chats()
    {
        var first = OpenWithRecord(RecordOf(2));
        AppSceneManager.LoadAppScene(SceneId.SceneJOBS, null);
        Stage.Run(() => !AppSceneManager.IsBusy, 3000);
        SceneManager.Load(SceneId.SceneJOBS, false, true);
        Stage.Run(() => !first.Exists() && AppSceneManager.LatestScene() != null);
        FrameLoop.Run(90);
        AppSceneManager.LatestScene()!.SetReturnPrevApp();

        var room = WaitForMessenger(chat => chat.roomObj.HistoryVC!.IsOpened).roomObj;
        room.TalkVC!.CurrentId.ShouldBeGreaterThanOrEqualTo(2);
        Faults.ShouldBeEmpty();
    }

    [Fact]
    public void What_other_players_write_is_plain_text_in_one_line()
    {
        LogIn();
        var row = Templates.Load<FriendListParts>("Phone/Profile", Node.Create("Row"))!;
        row.Node.Parent!.Size = new(640, 88);
        string[] texts =
        [
            "<size=200>big",
            "one\ntwo\u2028three",
            new('W', 5000),
            string.Concat(Enumerable.Repeat("👩‍👩‍👧", 40)),
            "\u202Eשלום مرحبا",
            string.Concat(Enumerable.Repeat("<img id=gem>", 30)),
        ];
        foreach (var text in texts)
        {
            row.Init(
                new()
                {
                    name = text,
                    introduction = text,
                    last_login = "yesterday",
                },
                null
            );
            foreach (var label in new[] { row.textPlayerName!, row.textIntroduction! })
            {
                label.Value.ShouldStartWith(text[..2], Case.Sensitive);
                label.PreferredWidth.ShouldBeLessThanOrEqualTo(label.Node.Width);
                label.PreferredHeight.ShouldBeLessThanOrEqualTo(label.Node.Height);
            }
            row.textLastLogin!.Value.ShouldBeEmpty();
        }
        Faults.ShouldBeEmpty();
    }
}
