namespace KITRA.SceneBattle.UI;

/// <summary>Announces after the result that somebody has come to see the player.</summary>
public sealed class BattleTouchOccurredUI : UIBase
{
    public required ClipPlayer anim;

    public bool IsAnimation() => anim is { IsPlaying: true };

    public void DestroySelf() => Node.Destroy();
}
