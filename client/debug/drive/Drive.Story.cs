namespace KITRA.Debug;

using global::Common.Modal;

public sealed partial class Drive
{
    const float LongestStory = 600;

    /// <summary>A dialog that lies over the story for so long waits for the player.</summary>
    const float DialogPause = 3;

    static IEnumerator PlayStory(string code)
    {
        Adv.Manager.PlayWithScene(code, SceneId.SceneHome, bParameter: true);
        while (VemraUtil.Scene.SceneManager.IsLoading)
            yield return null;
    }

    /// <summary>Reads on, taking each first answer that is new, until a node is shown or, for "end", the story is over.</summary>
    IEnumerator ReadStory(string target)
    {
        var clear = Clock.RealTime;
        for (var end = clear + LongestStory; Clock.RealTime < end; )
        {
            var shown = new Shown();
            if (target == "end" ? !Adv.Manager.IsSceneAdv && Phone.PhoneManager.VC == null : shown.Find(target) != null)
                yield break;
            if (!ModalBlur.IsAnyOpen)
                clear = Clock.RealTime;
            else if (Clock.RealTime > clear + DialogPause)
                throw new DriveException($"a dialog keeps the story from coming to {target}");
            KeepPicture();
            if (Phone.PhoneManager.VC?.buttonAnswer is { IsActive: true } pickUp)
                yield return TapAt(shown.Centre(pickUp.Node));
            yield return (shown.Find("transMessageRoot") ?? NewAnswer(shown) ?? shown.Find("Reply1")) is { } answer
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

    /// <summary>Some choices come back until all their answers were given.</summary>
    static Node? NewAnswer(Shown shown) =>
        Enumerable
            .Range(1, 4)
            .Select(number => shown.Find($"Answer{number}"))
            .OfType<Node>()
            .FirstOrDefault(answer => answer.Get<Adv.Select.Text.Button>() is not { Data.IsSelected: true })
        ?? shown.Find("Answer1");

    /// <summary>As if the server had told of a new call or chat.</summary>
    static IEnumerator Announce(int collectionId)
    {
        Data.CallCollectionManager.Set(
            new() { list = [new() { collection_id = collectionId, release_datetime = App.GameTimer.Now.ToDateText() }] }
        );
        yield break;
    }
}
