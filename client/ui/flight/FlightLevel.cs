namespace KITRA.Common;

using KITRA.Common.Header;
using User = KITRA.Network.Response.User;

/// <summary>The player's level, shown beside the counters while experience flies to it.</summary>
public sealed class FlightLevel : UIBase
{
    const float Gap = 112,
        StaySeconds = 1.2f,
        LeaveSeconds = .2f,
        FillSeconds = .6f;

    public required Node seal;
    public required ClipPlayer anim;
    public required Text levelText;
    public required Slider gauge;

    /// <summary>False on a screen without counters.</summary>
    public bool Appear(User.List? user)
    {
        var first = new[] { ItemType.Ap, ItemType.RurerEdev, ItemType.Virtual }
            .Select(FollowingCounter.Shown)
            .OfType<FollowingCounter>()
            .MinBy(counter => counter.Node.ToWorld(counter.Node.Rect.Corner).X);
        if (first == null || user == null)
            return false;
        var rect = first.Node.Rect;
        var edge = Node.Parent!.ToLocal(first.Node.ToWorld(new(rect.X, rect.Centre.Y)));
        Node.AnchoredPosition = edge with { X = edge.X - Gap };
        if (!Node.Active)
        {
            levelText.Value = $"{user.level:#,0}";
            gauge.Max = 1;
            SetSliderValue(gauge, ShareOf(user));
        }
        Node.Active = true;
        anim.Play("In");
        return true;
    }

    /// <summary>Fills the gauge, then leaves.</summary>
    public void Fill(User.List? before, User.List? after)
    {
        if (!Node.Active || before == null || after == null)
            return;
        var from = gauge.Value;
        var to = after.level > before.level ? 1 : ShareOf(after);
        anim.Play("Hit");
        Tween.Run(Node, share => SetSliderValue(gauge, float.Lerp(from, to, share)), FillSeconds, Curve.Names["out"]);
        Leave(StaySeconds);
    }

    public void Leave(float delay = 0) => Tween.FadeAway(Node, LeaveSeconds, delay);

    static float ShareOf(User.List user) =>
        user.LevelProgress is { Maximum: > 0 } level ? Math.Clamp((float)level.Current / level.Maximum, 0, 1) : 1;
}
