namespace KITRA.Network;

/// <summary>The values of an order's mission_status, which the records keep as a plain number.</summary>
public static class MissionStatus
{
    public const int InProgress = 0,
        Receivable = 1,
        Received = 2;
}
