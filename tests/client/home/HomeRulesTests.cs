namespace Tests.Client;

using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using KITRA.SceneHome.CSV;
using KITRA.SceneHome.UI;
using Shouldly;
using Xunit;
using Person = KITRA.SceneHome.Character.CharacterManager;

/// <summary>Which line is said, which event icons stand where, and how pages turn.</summary>
public sealed class HomeRulesTests : StoreStage
{
    static List<ConditionData> Rows(string table) =>
        HomeCsvManager.Parse(table.Split('\n').Select(line => line.Split(',')), (_, _) => new ConditionData())["tap"];

    [Theory]
    [InlineData("tap,,,A\ntap,,,B\ntap,,,C", "B", "AC")]
    [InlineData("tap,,,A\ntap,,,B", "B", "AB")]
    [InlineData("tap,,,A\ntap,birthday_chara,,B\ntap,,,C", "", "B")]
    [InlineData("tap,,,A\ntap,,many,B\ntap,C\nother,,,D", "", "A")]
    public void A_line_is_drawn_from_those_that_may_come(string table, string last, string possible)
    {
        var drawn = new SortedSet<string>();
        for (var i = 0; i < 100; i++)
        {
            var said = last;
            drawn.Add(Person.Draw(Rows(table), ref said)!.voiceID);
        }
        string.Concat(drawn).ShouldBe(possible);
    }

    [Fact]
    public void A_swipe_on_a_touchpad_turns_one_page()
    {
        var pages = Engine.Node.Create("Pages").Add<KITRA.SceneHome.UI.EventList.PageScroll>();
        pages.PageMax = 3;
        void Swipe(int frames)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                pages.OnWheel(new() { Wheel = new(0, -.5f) });
                Engine.FrameLoop.Run(1);
            }
        }
        Swipe(60);
        pages.PageIndex.ShouldBe(1);
        Engine.FrameLoop.Run(15);
        Swipe(1);
        pages.PageIndex.ShouldBe(2);
    }

    [Fact]
    public void Re_runs_stand_around_their_app_and_members_of_a_group_inside_it()
    {
        static EventIcon.List Icon(int id, EventIconType type = EventIconType.EventTop, int revival = 0) =>
            new()
            {
                id = id,
                target_id = id,
                sort_no = id,
                type = (int)type,
                is_revival_folder = revival,
            };
        static ReleaseEvent.List Event(int id, EventStatus status, int end) =>
            new()
            {
                id = id,
                status = (int)status,
                start = At(0),
                end = At(end),
            };
        static IEnumerable<int> Ids(bool keepsMembers) =>
            AppMenuManager.GetActiveEventIcons(keepsMembers).Select(icon => icon.EventID);

        Master = new();
        var group = Icon(5, EventIconType.EventGroup);
        group.event_group = [new() { id = 4 }, new() { id = 2 }];
        EventIconManager.Set(
            new()
            {
                list =
                [
                    Icon(1, revival: 1),
                    Icon(2, revival: 1),
                    Icon(3, revival: 1),
                    Icon(4),
                    group,
                    Icon(6, EventIconType.Sale),
                ],
            }
        );
        EventDataManager.Set(
            new()
            {
                list =
                [
                    Event(1, EventStatus.RevivalClose, 1),
                    Event(2, EventStatus.RevivalRelease, 90),
                    Event(3, EventStatus.RevivalRelease, 30),
                ],
            }
        );
        Ids(false).ShouldBeEmpty("the tutorials are not over");

        FinishTutorials();
        Ids(true).ShouldBe([4, 5], "re-runs are not released, and the sale is unknown");
        ServerSettingManager.Set(new() { list = [new() { id = (int)ServerSettingType.RevivalRelease, datetime_value = At(0) }] });
        Ids(false).ShouldBe([5, 3, 2, EventIconManager.RevaziZivazEventId, 1]);
    }
}
