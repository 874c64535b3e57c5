namespace Tests.Content;

using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Response;
using Pack.Tables;
using Shouldly;
using Tests.Client;
using Xunit;

public sealed class LevelsTests : StoreStage
{
    [Fact]
    public void The_last_player_level_is_full_however_much_is_gathered()
    {
        var tables = new Book(new(Path.Combine(Pack.Source.FindRoot(), "content"))).Texts();
        var levels = Json.Read<MasterPlayerLv>(tables["master_player_lv.json"]);
        ResponseCache.MetaGetData = new() { master_player_lv = levels };
        var player = new User.List { level = levels.list!.Length, rp = 1_000_000_000 };
        var (current, maximum, isLast) = player.LevelProgress.ShouldNotBeNull();
        (current, isLast).ShouldBe((maximum, true));
    }
}
