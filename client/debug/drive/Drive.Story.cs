namespace KITRA.Debug;

public sealed partial class Drive
{
    const float LongestStory = 600;

    static IEnumerator PlayStory(string code)
    {
        Adv.Manager.PlayWithScene(code, SceneId.SceneHome, bParameter: true);
        while (VemraUtil.Scene.SceneManager.IsLoading)
            yield return null;
    }

    /// <summary>Reads on, taking each first answer, until a node is shown or, for "end", the story is over.</summary>
    IEnumerator ReadStory(string target)
    {
        for (var end = Clock.RealTime + LongestStory; Clock.RealTime < end; )
        {
            var shown = new Shown();
            if (target == "end" ? !Adv.Manager.IsSceneAdv && Phone.PhoneManager.VC == null : shown.Find(target) != null)
                yield break;
            KeepPicture();
            if (Phone.PhoneManager.VC?.buttonAnswer is { IsActive: true } pickUp)
                yield return TapAt(shown.Centre(pickUp.Node));
            yield return (shown.Find("transMessageRoot") ?? shown.Find("Answer1") ?? shown.Find("Reply1")) is { } answer
                ? TapAt(shown.Centre(answer))
                // The room of a chat inside a story stays until the player leaves it.
                : Key(
                    SceneAdv.SceneAdv.CurrentSetting is { IsChatEnd: true, Player.CurrentSnsTalkVC: not null }
                        ? "escape"
                        : "space"
                );
            yield return Wait.Frames(4);
        }
        throw new DriveException($"the story never comes to {target}");
    }

    /// <summary>As if the server had told of a new call or chat.</summary>
    static IEnumerator Announce(int collectionId)
    {
        Data.CallCollectionManager.Set(
            new() { list = [new() { collection_id = collectionId, release_datetime = App.GameTimer.Now.ToDateText() }] }
        );
        yield break;
    }
}
