namespace KITRA.SceneMission;

public sealed partial class SceneMission
{
    public static readonly Option option = new();

    /// <summary>What the mission app shows when it opens next.</summary>
    public sealed partial class Option
    {
        public int mission_id;
    }
}
