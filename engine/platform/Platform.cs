namespace Engine;

/// <summary>What a phone's system and its services would give. Each service may be replaced; these are the desktop's.</summary>
public static class Platform
{
    /// <summary>One name on all systems, also in addresses of downloads.</summary>
    public const string Name = "Desktop";

    public static IReports Reports { get; set; } = null!;
    public static IAds Ads { get; set; } = null!;
    public static INotifications Notifications { get; set; } = null!;
    public static ISocial Social { get; set; } = null!;
    public static IStore Store { get; set; } = null!;
    public static IAccount Account { get; set; } = null!;
    public static IPermissions Permissions { get; set; } = null!;
    public static ISharing Sharing { get; set; } = null!;

    /// <summary>The clock of purchases and log lines.</summary>
    public static TimeProvider Time { get; set; } = null!;

    /// <summary>Puts an English text of the system panels into the player's language.</summary>
    public static Func<string, string> Translate { get; set; } = null!;

    /// <summary>How notifications with a profile of that name look and sound.</summary>
    public static Func<string, NotificationLook> LookOf { get; set; } = null!;

    /// <summary>The link that started the program, empty for none.</summary>
    public static string DeepLink { get; set; } = "";

    static Platform() => Reset();

    /// <summary>Back to the desktop's services, with nothing kept in memory.</summary>
    public static void Reset()
    {
        Time = TimeProvider.System;
        Translate = static text => text;
        LookOf = static _ => new();
        Reports = new LocalReports();
        Ads = new PanelAds();
        Notifications = new WindowNotifications();
        Social = new PanelSocial();
        Store = new PanelStore();
        Account = new InstallationAccount();
        Permissions = new GrantedPermissions();
        Sharing = new KeptSharing();
    }
}
