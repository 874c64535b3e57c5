namespace KITRA.SceneQuest.UI;

using KITRA.Tutorial;

/// <summary>The shade, message and arrow of a tutorial, moved together.</summary>
sealed class TourGuide
{
    public Filter Filter { get; } = TutorialManager.CreateFilter()!;

    public Message Message => TutorialManager.CreateMessage(null)!;

    public Arrow Arrow => TutorialManager.CreateArrow(Filter.Node)!;

    /// <summary>Shows a sentence until the player taps.</summary>
    public IEnumerator Say(string key, Message.Position? position = null)
    {
        yield return Show(key, position);
        yield return Message.WaitTap();
    }

    public IEnumerator Show(string key, Message.Position? position = null)
    {
        if (position is { } place)
            Message.SetPos(place);
        return Message.Open(LocalizeManager.Get(key));
    }

    /// <summary>Lights one place and points at it; only that place takes touches.</summary>
    public void PointAt(Node? target, ArrowDir dir)
    {
        Filter.SetUnmask(target);
        var arrow = Arrow;
        arrow.Node.Active = true;
        arrow.Node.SetLayerOfTree(Filter.Node.Layer);
        arrow.SetDir(dir);
        arrow.SetTarget(target, 0, 0);
    }

    /// <summary>Says what to press, and points at it from the first word. A tap on it ends the words and presses it, too.</summary>
    public IEnumerator Offer(Button? button, ArrowDir dir, string key, Message.Position? position = null)
    {
        PointAt(button?.Node, dir);
        using (new Hold(Off.Taps))
        {
            yield return Say(key, position);
            yield return Message.Close();
        }
        Message.PressIfTappedAwayOn(button);
    }

    public void StopPointing()
    {
        Filter.RemoveUnmask();
        Arrow.Node.Destroy();
    }
}
