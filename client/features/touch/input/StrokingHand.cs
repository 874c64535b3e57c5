namespace KITRA.SceneTouch.UI;

/// <summary>A glove that follows the pointer while it strokes the character.</summary>
public sealed class StrokingHand : BehaviourBase
{
    public required Node hand;

    protected override void OnLateFrame()
    {
        hand.Active = TouchManager.IsStroking;
        if (hand is { Active: true })
            hand.LocalPosition = new(Node.FromScreen(TouchManager.Finger), 0);
    }
}
