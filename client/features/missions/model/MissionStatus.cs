namespace KITRA.SceneMission;

/// <summary>The values of an order's mission_status, which the records keep as a plain number.</summary>
public static class MissionStatus
{
    public const int InProgress = 0,
        Receivable = 1,
        Received = 2;
}

/// <summary>The values of a mission's event_mission_type.</summary>
public static class EventMissionType
{
    public const int None = 0,
        Charge = 1,
        Use = 2;
}
