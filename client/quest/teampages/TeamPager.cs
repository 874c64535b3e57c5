namespace KITRA.SceneQuest.UI;

using System.Numerics;
using KITRA.Common;

/// <summary>Two team views that take turns: one is shown, the other slides in with the next team.</summary>
public abstract class TeamPager<TView> : UIBase
    where TView : Component
{
    const float SlideSeconds = .2f;

    public List<TView> views = [];
    int index;

    public TView Current => views[index];
    public TView Back => views[1 - index];

    /// <summary>Makes the other view the current one and slides it in, from the right for 1. The caller fills it.</summary>
    public void ChangeWindow(int dir)
    {
        index = 1 - index;
        StartRoutine(MoveWindow(dir));
    }

    /// <summary>A swipe to the left asks for the next team (1), one to the right for the previous (-1).</summary>
    protected void ListenToSwipes(Action<int> onSwipe)
    {
        foreach (var view in views)
            view.Node.Get<SwipeScrollRect>()!.OnSwipe = dir => onSwipe(dir == SwipeScrollRect.SwipeDir.Left ? 1 : -1);
    }

    /// <summary>The slide is over: the dialog takes taps again.</summary>
    protected abstract void EndTeamChange();

    IEnumerator MoveWindow(int dir)
    {
        var way = new Vector2(dir * Node.Width, 0);
        SetActive(Current, true);
        Slide(0);
        yield return Tween.Run(Node, Slide, SlideSeconds, Curve.InOut);
        SetActive(Back, false);
        EndTeamChange();

        void Slide(float share)
        {
            Current.Node.Shift = way * (1 - share);
            Back.Node.Shift = -way * share;
        }
    }
}
