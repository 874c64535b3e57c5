namespace KITRA.SceneTouch.ReAction;

public partial class ReActionSystem
{
    /// <summary>How well a visit to a character went.</summary>
    public enum InputTableType
    {
        NONE = -1,
        BAD,
        NORMAL,
        GOOD,
        VERYGOOD,
    }
}
