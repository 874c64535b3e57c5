namespace Tests.Client;

using Engine;
using Shouldly;
using Tests.Screens;
using VemraUtil.Animation;
using Xunit;

public sealed class AnimationInOutTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void What_has_been_put_away_at_once_still_leaves_in_motion_the_next_time()
    {
        var host = new Node("Host");
        Scenes.Kept.Add(host);
        var motion = Templates.Make("Modal/Modal_Common_M", host)!.Get<AnimationInOut>()!;
        motion.Out(bImmediate: true);
        motion.In(bImmediate: true);
        motion.Out();
        FrameLoop.Run(3);
        motion.IsPlaying.ShouldBeTrue();
    }
}
