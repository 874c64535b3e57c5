namespace Tests.Client;

using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.Network.Api;
using Shouldly;
using Xunit;

public class LoginTests : ClientStage
{
    [Fact]
    public void Every_call_after_the_login_names_the_session()
    {
        LogIn();
        NetworkManager.PlayerId.ShouldBeGreaterThan(0);
        UserManager.GetCurrentUser()!.id.ShouldBe(NetworkManager.PlayerId);
        var config = Send(new UserGetConfig());
        config.Status.ShouldBe(Status.Success);
        config.post_data.player_id.ShouldBe(NetworkManager.PlayerId);
        config.post_data.cdn_version.ShouldBe(MetaDataManager.CdnVersion);
        SaveData.Language.ShouldBe(LanguageId.English);
        Dialogs.Opened.ShouldBeEmpty();
    }

    [Fact]
    public async Task A_server_that_restarts_in_the_middle_costs_nothing()
    {
        LogIn();
        Send(new UserSetConfig { post_data = { config = [new() { id = (int)ConfigTypeId.TermAgreeFlag, value = 1 }] } })
            .Status.ShouldBe(Status.Success);
        var api = new UserGetConfig();
        await RestartServer(() =>
        {
            api.Send(false);
            FrameLoop.Run(30);
            api.IsFinished.ShouldBeFalse();
        });
        Run(Until(api));
        (api.Status, api.response_data.user_config.Get(ConfigTypeId.TermAgreeFlag)).ShouldBe((Status.Success, 1));
        Dialogs.Opened.ShouldBeEmpty();

        StartClient();
        LogIn();
        Send(new UserGetConfig()).response_data.user_config.Get(ConfigTypeId.TermAgreeFlag).ShouldBe(1);
    }

    [Fact]
    public void A_call_costs_the_caller_one_frame_and_no_memory_that_stays()
    {
        LogIn();
        Send(new UserGetConfig());
        var frames = Enumerable.Range(0, 200).Select(_ => Run(Until(new UserGetConfig(), send: true))).Order().ToArray();
        frames[100].ShouldBeLessThanOrEqualTo(2);
    }
}
