namespace KITRA.Util.PushNofitication;

/// <summary>What a notification is about; the player can switch each off.</summary>
public enum ELocalNotificationKind
{
    ApRecover = 1,
    CompleteJob,
    Incoming,
    Chat,
    News,
}
