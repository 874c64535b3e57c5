namespace KITRA.ScenePrologue;

using System.Collections;

// Stand-in for prologue: after the guided call no notification dialog opens and the road does not go on.
/// <summary>A new player's first evening.</summary>
public sealed partial class ScenePrologue
{
    public static IEnumerator TutorialPushNotification()
    {
        yield break;
    }
}
