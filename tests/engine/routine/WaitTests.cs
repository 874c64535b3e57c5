/*
 * Runs waits whose target is missing, hidden, destroyed or failing, and checks that the waiting
 * routine still comes to its end. Each case name picks one branch of Waits, which runs as a
 * routine on a separate actor node while the test steps the frame loop. A case passes if the
 * routine finishes within 120 frames and has not failed.
 */
namespace Tests.EngineTests;

using System.Collections;
using Engine;
using Shouldly;
using Xunit;

/// <summary>Whoever waits for something that is not there, is hidden or fails must go on.</summary>
public sealed class WaitTests : IDisposable
{
    sealed class Actor : Component;

    readonly Stage stage = new();
    readonly Node node = Node.Create("Node");

    public void Dispose() => stage.Dispose();

    IEnumerator Waits(string what)
    {
        var sound = node.Need<SoundPlayer>();
        switch (what)
        {
            case "unknown scene":
                yield return Scenes.Load(999);
                break;
            case "unknown scene in the background":
                yield return Scenes.Load(999, background: true);
                break;
            case "unloading what is not loaded":
                yield return Scenes.Unload(999);
                break;
            case "unknown template":
                yield return Templates.Prepare("none");
                break;
            case "unknown picture":
                yield return Assets.Preload("none");
                break;
            case "failing work":
                // The exception belongs to the work and not to the routine that waits for it, so
                // the wait has to end without marking the routine as failed.
                yield return Background.Run(() => throw new InvalidOperationException("broken"));
                break;
            case "failing condition":
                // Here the condition itself throws when it is tested; that must end the wait
                // instead of repeating it or failing the routine.
                yield return Wait.Until(() => throw new InvalidOperationException("broken"));
                break;
            case "tween of a destroyed node":
                node.Destroy();
                // Nine seconds are far more than the 120 frames of the test, so this passes only
                // if the tween ends early.
                yield return Tween.Fade(node, 0, 9);
                break;
            case "tween whose node goes":
                var tween = Tween.Fade(node, 0, 9);
                // Unlike the case above, the tween already runs when its node goes.
                node.Destroy();
                yield return tween;
                break;
            case "tween of nothing to fade":
                yield return Tween.Volume(Node.Create("Silent"), 0, .1f);
                break;
            case "sound without a clip":
                sound.Play();
                yield return Wait.While(() => sound.IsPlaying);
                break;
            case "sound of a hidden node":
                node.Active = false;
                sound.PlayOneShot(null);
                sound.Play();
                yield return Wait.While(() => sound.IsPlaying);
                break;
            case "movie that is not there":
                var movie = node.Add<MediaPlayer>();
                movie.Open("/none.mp4");
                // For a missing file the length stays zero, so the error text is what ends this
                // wait.
                yield return Wait.Until(() => movie.Length > 0 || movie.Error != "");
                break;
            case "person that is not there":
                var person = node.Add<LayeredCharacter>();
                // A failed assertion in here throws inside the routine and reaches the test as
                // IsFailed.
                person.Load(null).ShouldBeFalse();
                person.SetMain(1, "wave");
                yield return Wait.While(() => person.IsPlaying(true, 1));
                break;
            case "clip of a still that is not there":
                var still = node.Add<AnimatedStill>();
                still.Load(null);
                // Nothing is waited for in this case: the call has to give null for a still that
                // was not loaded, and not throw.
                still.Set(0, "lip", false).ShouldBeNull();
                break;
        }
    }

    /// <summary>
    /// The names must match the cases in Waits letter for letter; one that matches none ends the
    /// routine without any wait.
    /// </summary>
    [Theory]
    [InlineData("unknown scene"), InlineData("unknown scene in the background"), InlineData("unloading what is not loaded")]
    [InlineData("unknown template"), InlineData("unknown picture"), InlineData("failing work"), InlineData("failing condition")]
    [InlineData("tween of a destroyed node"), InlineData("tween whose node goes"), InlineData("tween of nothing to fade")]
    [InlineData("sound without a clip"), InlineData("sound of a hidden node"), InlineData("movie that is not there")]
    [InlineData("person that is not there"), InlineData("clip of a still that is not there")]
    public void Ends_without_what_is_waited_for(string what)
    {
        // These cases provoke error lines on purpose, so they are dropped.
        Log.Sink = (_, _) => { };
        // The routine lives on its own node, because some cases hide or destroy the other one, and
        // that would stop a routine hosted there.
        var routine = Node.Create("Actor").Add<Actor>().StartRoutine(Waits(what));
        // The limit turns a wait that hangs into a failed assertion instead of a test that does
        // not end.
        for (var i = 0; i < 120 && !routine.IsFinished; i++)
            FrameLoop.Run(1);
        (routine.IsFinished, routine.IsFailed).ShouldBe((true, false));
    }
}
