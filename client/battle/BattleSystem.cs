namespace KITRA.SceneBattle;

/// <summary>The rules of one battle.</summary>
public sealed partial class BattleSystem : BehaviourSingleton<BattleSystem>
{
    /// <summary>Between the start of the countdown and the end; notices and chats wait meanwhile.</summary>
    public static bool IsInBattle { get; set; }
}
