namespace Tests.Client;

using KITRA.Network;
using KITRA.SceneContacts;
using Shouldly;
using Tests.Screens;
using Xunit;
using Access = KITRA.Network.Response.TargetAccess.Target.Access;

/// <summary>Which ways to a thing the how-to-get dialogs list.</summary>
public sealed class RoutesTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Open_ways_come_first_without_doubled_events_unreleased_quests_and_unknown_missions()
    {
        Access[] ways =
        [
            Way(TaAccessType.Part, 1, isOpen: false),
            Way(TaAccessType.Ranking, 5),
            Way(TaAccessType.Hunt, 5),
            Way(TaAccessType.Ranking, 6),
            Way(TaAccessType.WeekQuest, 7),
            Way(TaAccessType.Mission, 8),
        ];

        Routes.OpenFirst(Routes.Listed(ways, checksMissions: true)).ShouldBe([ways[2], ways[3], ways[0]]);
    }

    static Access Way(TaAccessType kind, int id, bool isOpen = true) =>
        new()
        {
            access_type = (int)kind,
            id = id,
            is_able = isOpen ? 1 : 0,
        };
}
