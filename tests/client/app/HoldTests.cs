namespace Tests.Client;

using System.Collections;
using Engine;
using KITRA;
using Shouldly;
using Tests.Screens;
using VemraUtil;
using VemraUtil.Animation;
using Xunit;

public sealed class HoldTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose()
    {
        Hold.Reset();
        stage.Dispose();
    }

    sealed class Host : Component;

    static IEnumerator Passage()
    {
        using (new Hold(Off.Taps))
            yield return Wait.Seconds(100);
    }

    public enum End
    {
        Stopped,
        Hidden,
        Destroyed,
    }

    [Theory, InlineData(End.Stopped), InlineData(End.Hidden), InlineData(End.Destroyed)]
    public void What_a_passage_held_comes_back_however_it_ends(End end)
    {
        EventSystemInstance.Reset();
        var node = new Node("Host");
        Scenes.Kept.Add(node);
        var routine = node.Add<Host>().StartRoutine(Passage());
        FrameLoop.Run(2);
        // A screen that becomes ready meanwhile does not open the game to taps.
        EventSystemInstance.Enabled = true;
        InputSystem.Enabled.ShouldBeFalse();
        Hold.Holders.ShouldStartWith(nameof(HoldTests));
        switch (end)
        {
            case End.Stopped:
                routine.Stop();
                break;
            case End.Hidden:
                node.Active = false;
                break;
            case End.Destroyed:
                node.Destroy();
                break;
        }
        FrameLoop.Run(2);
        (InputSystem.Enabled, Hold.Holders).ShouldBe((true, ""));
    }

    [Fact]
    public void Who_waits_for_a_clip_lets_go_when_another_takes_its_place()
    {
        var host = new Node("Host");
        Scenes.Kept.Add(host);
        var motion = Templates.Make("Modal/Modal_Common_M", host)!.Get<AnimationInOut>()!;
        var hasFollowed = false;
        IEnumerator Show(Operation clip)
        {
            using (new Hold(Off.Taps))
                yield return clip;
            hasFollowed = true;
        }
        host.Add<Host>().StartRoutine(Show(motion.In()));
        FrameLoop.Run(2);
        Hold.Has(Off.Taps).ShouldBeTrue();
        motion.Out();
        Stage.Run(() => !motion.IsPlaying);
        (Hold.Has(Off.Taps), hasFollowed).ShouldBe((false, false));
    }

    [Fact]
    public void A_new_scene_takes_taps_although_a_passage_of_the_one_before_still_waits()
    {
        var node = new Node("Host");
        Scenes.Kept.Add(node);
        node.Add<Host>().StartRoutine(Passage());
        FrameLoop.Run(2);
        VemraUtil.Scene.SceneManager.LoadAsync(SceneId.Test_SceneHomeApp, false, false);
        Stage.Run(() => !VemraUtil.Scene.SceneManager.IsLoading);
        (InputSystem.Enabled, Hold.Holders).ShouldBe((true, ""));
    }
}
