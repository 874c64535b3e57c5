namespace Tests.EngineTests;

using Engine;
using Shouldly;
using Xunit;

public class BackgroundTests
{
    [Fact]
    public void Finished_work_shows_only_after_publishing()
    {
        var sum = Background.Run(() => 40 + 2);
        var broken = Background.Run(() => throw new IOException("gone"));
        var posted = "";
        Background.Post(() => posted = $"{sum.Result} {broken.Error!.Message}");
        SpinWait.SpinUntil(() => broken.Error != null && sum.Result == 42, 5000).ShouldBeTrue();
        sum.IsFinished.ShouldBeFalse();
        Background.Pending.ShouldBe(3);

        Background.Publish(waitSeconds: 5);

        (sum.IsFinished, broken.IsFinished, Background.Pending).ShouldBe((true, true, 0));
        posted.ShouldBe("42 gone");
    }

    [Fact]
    public void Publishing_waits_for_work_but_not_for_ever()
    {
        using var open = new ManualResetEventSlim();
        var work = Background.Run(() => open.Wait());
        Background.Publish(waitSeconds: 0.02);
        work.IsFinished.ShouldBeFalse();
        open.Set();
        Background.Publish(waitSeconds: 10);
        work.IsFinished.ShouldBeTrue();
    }
}
