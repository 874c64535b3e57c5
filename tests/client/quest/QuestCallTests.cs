namespace Tests.Client;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Network;
using KITRA.SceneQuest;
using Shouldly;
using Xunit;
using static KITRA.SceneQuest.SceneQuest;

/// <summary>Starting and ending a story part against the real server.</summary>
public class QuestCallTests : ClientStage
{
    const int Story = 101;

    static int IsClear => QuestClearDataManager.GetPartClearInfo(Story)!.is_clear;

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        LogIn();
        Run(ApiManager.QuestGetChapter(true, QueueType.Async));
        Option.SavePlayScenaroInfo(Story);
        Option.toLoadScene = SceneOption.ToLoadScene.Adv;
    }

    /// <summary>As the game does it: the story neither waits for its start's answer nor for its end's.</summary>
    static IEnumerator SkipStoryAndReturnToMap()
    {
        NetworkManager.StartCoroutineByInstance(ApiManager.QuestStartPart(Story, 0, 0, true, false, false));
        yield return Option.EndPart_Scenario(0, 0);
        yield return ApiManager.QuestGetChapter(false, QueueType.Async);
        yield return Wait.Frames(2);
        yield return Wait.While(() => NetworkManager.IsConnecting);
    }

    [Theory]
    [InlineData("quest/startPart")]
    [InlineData("quest/endPart")]
    public async Task A_story_stays_cleared_when_a_call_needs_a_second_try(string path)
    {
        await Order(new { fault = "error", path });
        Run(SkipStoryAndReturnToMap());
        IsClear.ShouldBe(1);
    }

    [Fact]
    public async Task A_refused_start_clears_nothing()
    {
        await Order(new { status = (int)AppStatus.Ignore, path = "quest/startPart" });
        Run(ApiManager.QuestStartPart(Story, 0, 0, true, false, false));
        Run(Option.EndPart_Scenario(0, 0));
        (ApiManager.HasStartFailed, ApiManager.isNowConnecting, IsClear).ShouldBe((true, false, 0));
    }

    [Fact]
    public void A_closed_map_is_listed_but_cannot_be_started()
    {
        const int secretDuel = 111;
        MapId.OfPart(secretDuel).Exists.ShouldBeTrue();
        Run(ApiManager.QuestStartPart(secretDuel, 0, 0, true, false, false));
        ApiManager.LastQuestStartStatus.ShouldBe(Status.ApiError);
    }
}
