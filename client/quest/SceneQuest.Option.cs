namespace KITRA.SceneQuest;

public partial class SceneQuest
{
    /// <summary>What the rest of the game tells the quest scene, and what the scene remembers while the player is away.</summary>
    public static readonly SceneOption Option = new();

    /// <inheritdoc cref="Option"/>
    public partial class SceneOption
    {
        /// <summary>Nodes that were closed when the present play began: the map shows them open up afterwards.</summary>
        public int[]? notOpenPartIDs;

        /// <summary>When plays were counted last; a new day gives them back.</summary>
        public DateTime partPlayStartTime;

        /// <summary>From when on advertisements for more plays are counted.</summary>
        public DateTime adViewStartTime;
    }
}
