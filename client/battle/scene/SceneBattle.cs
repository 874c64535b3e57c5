namespace KITRA.SceneBattle;

using VemraUtil.Scene;

/// <summary>The scene of a duel.</summary>
public sealed partial class SceneBattle : SceneBase;
