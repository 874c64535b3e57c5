namespace KITRA.Debug;

// Faults on purpose, to see what becomes of the player.
public sealed partial class Drive
{
    string? broken;

    /// <summary>Lets a routine fail at its next step, as an unknown fault in it would.</summary>
    IEnumerator Break(string routine)
    {
        CheckBroken();
        broken = Routine.ToBreak = routine;
        faults.Expect(FaultOf(routine));
        yield break;
    }

    /// <summary>A routine that never ran has shown nothing, and whoever looks for a fault finds it in the game's log.</summary>
    void CheckBroken()
    {
        if (broken == null)
            return;
        if (Routine.ToBreak != null)
            throw new DriveException($"{broken} has not run since it was to break");
        var path = Path.Combine(Files.Persistent, "logs", "game.log");
        using var log = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        if (!log.ReadToEnd().Contains(FaultOf(broken)))
            throw new DriveException($"{path} does not tell that {broken} broke down");
    }

    static string FaultOf(string routine) => $"{routine} was asked to break";
}
