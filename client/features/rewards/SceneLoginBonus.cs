namespace KITRA.SceneLoginBonus;

/// <summary>The daily rewards for coming back.</summary>
public partial class SceneLoginBonus
{
    /// <summary>When the list was fetched last; it is not asked for twice in an hour.</summary>
    static DateTime lastLoginBonusTime;

    /// <summary>The next check asks the server again.</summary>
    public static void ResetLastLoginBonusTime() => lastLoginBonusTime = DateTime.UnixEpoch;
}
