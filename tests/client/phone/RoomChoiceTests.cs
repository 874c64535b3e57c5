namespace Tests.Client.Phone;

using KITRA.Network;
using KITRA.SceneChat;
using Shouldly;
using Xunit;
using Timeline = KITRA.Network.Response.Chat.TimelineList;

public sealed class RoomChoiceTests
{
    // The room has the chats 1 (read), 2 and 3.
    [Theory]
    [InlineData(0, ChapterStatus.Unread, 0, 2)]
    [InlineData(0, ChapterStatus.Unread, 3, 3)]
    [InlineData(1, ChapterStatus.AlreadyRead, 0, 2)]
    [InlineData(1, ChapterStatus.AlreadyRead, 99, 2)]
    [InlineData(2, ChapterStatus.Unread, 3, 3)]
    [InlineData(2, ChapterStatus.Unread, 1, 0)]
    [InlineData(2, ChapterStatus.Reading, 3, 0)]
    [InlineData(2, ChapterStatus.Reading, 0, 0)]
    public void A_room_moves_to_the_chat_asked_for_or_its_first_unread_but_never_off_a_half_read_one(
        int current,
        ChapterStatus status,
        int askedFor,
        int expected
    )
    {
        var room = new Timeline
        {
            current_collection_id = current,
            status = (int)status,
            chat = [new() { id = 1, is_clear = 1 }, new() { id = 2 }, new() { id = 3 }],
        };
        SceneChat.ChooseCurrentChat(room, askedFor).ShouldBe(expected);
    }

    [Theory]
    [InlineData(1, "", 2, ChapterStatus.Unread)]
    [InlineData(3, "", 1, ChapterStatus.Unread)] // a notice has led to the last chat first
    [InlineData(1, "23", 3, ChapterStatus.AlreadyRead)] // it has come after the others were read
    [InlineData(3, "12", 3, ChapterStatus.AlreadyRead)]
    public void After_a_chat_the_room_offers_one_that_is_still_unread(int current, string read, int next, ChapterStatus status)
    {
        var room = new Timeline
        {
            current_collection_id = current,
            chat =
            [
                .. Enumerable.Range(1, 3).Select(id => new Timeline.Chat { id = id, is_clear = read.Contains($"{id}") ? 1 : 0 }),
            ],
        };
        SceneChat.MoveOn(room);
        (room.current_collection_id, (ChapterStatus)room.status).ShouldBe((next, status));
    }
}
