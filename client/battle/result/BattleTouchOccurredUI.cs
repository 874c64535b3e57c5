namespace KITRA.SceneBattle.UI;

/// <summary>Announces after the result that somebody has come to see the player. Whoever has read it taps it away.</summary>
public sealed class BattleTouchOccurredUI : UIBase
{
    /// <summary>When its clip brings the words, and when it fades them out. An earlier tap was meant for the result's button.</summary>
    const float WordsCome = .35f,
        WordsGo = 1.7f;

    public required ClipPlayer anim;

    protected override void OnFrame()
    {
        if ((Input.IsPressed() || Input.IsTapKeyPressed) && anim.Current is { Time: > WordsCome and < WordsGo } clip)
            clip.Time = WordsGo;
    }

    public bool IsAnimation() => anim is { IsPlaying: true };

    public void DestroySelf() => Node.Destroy();
}
