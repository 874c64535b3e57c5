namespace Tests.Client;

using KITRA.Network;
using KITRA.Tutorial;
using Shouldly;
using Xunit;
using static KITRA.Tutorial.TutorialManager;

public sealed class TutorialRegistryTests : IDisposable
{
    public TutorialRegistryTests() => Reset();

    public void Dispose() => Reset();

    static void Login(params (TutorialType Type, int Step)[] rows) =>
        Set(
            new()
            {
                list =
                [
                    .. rows.Select(row => new KITRA.Network.Response.Tutorial.List { type = (int)row.Type, step = row.Step }),
                ],
            }
        );

    [Fact]
    public void Before_any_login_only_the_opening_road_answers()
    {
        IsTutorial(TutorialType.Prologue, TutorialStep.Start).ShouldBeTrue();
        IsTutorialLess(TutorialType.Prologue, 0).ShouldBeTrue();
        IsTutorial(TutorialType.Shop, 0).ShouldBeFalse();
        IsTutorialLess(TutorialType.Shop, 99).ShouldBeFalse();
    }

    [Theory]
    [InlineData(18, false)]
    [InlineData(19, true)]
    public void Other_tutorials_wait_for_the_end_of_the_prologue(int prologue, bool isShopNew)
    {
        Login((TutorialType.Prologue, prologue));
        IsTutorial(TutorialType.Shop, 0).ShouldBe(isShopNew);
    }

    [Fact]
    public void A_login_replaces_only_the_rows_it_names()
    {
        Login((TutorialType.Prologue, 19), (TutorialType.Quest, 17));
        SetTutorialStep(TutorialType.Shop, TutorialStep.EndIntroTutorial, false);
        Login((TutorialType.Quest, 19));
        IsTutorialLess(TutorialType.Quest, 18).ShouldBeFalse();
        IsTutorial(TutorialType.Shop, TutorialStep.EndIntroTutorial).ShouldBeTrue();
    }

    [Fact]
    public void Steps_of_the_first_start_count_only_then()
    {
        Login((TutorialType.Prologue, 2), (TutorialType.Startup, 1));
        SetTutorialStep(TutorialType.Startup, TutorialStep.StartUp_Name, false);
        Login((TutorialType.Prologue, 19));
        IsTutorial(TutorialType.Startup, TutorialStep.StartUp_Title).ShouldBeTrue();
    }
}
