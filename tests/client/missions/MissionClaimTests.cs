namespace Tests.Client.Missions;

using Engine;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneMission;
using Shouldly;
using Tests.Screens;
using Xunit;

public sealed class MissionClaimTests() : HomeStage("played")
{
    const int OpenTheGame = 101,
        SpendTenGems = 3401;

    static int StatusOf(int orderId) =>
        SceneMission.GetMissionList(orderId, out _, out var order) ? order.mission_status : throw new KeyNotFoundException();

    [Fact]
    public void The_answer_to_a_claim_also_brings_what_was_finished_in_other_missions()
    {
        ComeHome();
        Send(new InfoGetMissionList());
        Send(new ShopSupply { post_data = { type = 2, quantity = 10 } });
        StatusOf(SpendTenGems).ShouldBe(MissionStatus.InProgress);

        SceneMission.Claim(OpenTheGame);
        FrameLoop.Run(1);
        Stage.Run(() => !NetworkManager.IsConnecting, 3000);
        StatusOf(SpendTenGems).ShouldBe(MissionStatus.Receivable);
        StatusOf(OpenTheGame).ShouldBe(MissionStatus.Received);
    }
}
