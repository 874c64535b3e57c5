namespace GameServer;

/// <summary>A step of a level curve; which of the fields it fills depends on the table.</summary>
sealed class LevelRow
{
    public int lv;
    public int ll;
    public int need_exp;
    public int max_ap;
}
