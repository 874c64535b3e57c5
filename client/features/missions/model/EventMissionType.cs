namespace KITRA.SceneMission;

/// <summary>The values of a mission's event_mission_type.</summary>
public static class EventMissionType
{
    public const int None = 0,
        Charge = 1,
        Use = 2;
}
