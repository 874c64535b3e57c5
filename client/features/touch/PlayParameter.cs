namespace KITRA.PlayParameter;

using KITRA.SceneTouch.ReAction;

/// <summary>What one screen leaves for another.</summary>
public static class PlayParameter
{
    /// <summary>How well the last visit to a character went; home's character remembers it.</summary>
    public static ReActionSystem.InputTableType SkinshipResult { get; set; } = ReActionSystem.InputTableType.NONE;
}
