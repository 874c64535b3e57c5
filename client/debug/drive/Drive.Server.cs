namespace KITRA.Debug;

using System.Globalization;
using KITRA.App;

// Steps that reach into the game's own server.
public sealed partial class Drive
{
    IEnumerator Spoil(DriveStep s) => WithServer(server => Spoil(server, s[0], s[1], (int)s.Number(2, 1), s.Number(3, 1)));

    void Spoil(GameServer.Host server, string call, string how, int count, float seconds = 1)
    {
        var path = call == "*" ? "" : call;
        if (!server.Spoil(path, how, count, seconds))
            throw new DriveException($"there is no call {call} or no mishap {how}");
        // The pipeline reports what it meets.
        faults.Tolerate($"[NetworkManager.Request] api={path}");
        faults.Tolerate($"[NetworkManager.RequestError] api={path}");
        faults.Tolerate("[PurchaseManager.Send2Restore]");
        faults.Tolerate($"[NetworkManager.CreateResponseThread] Error {path}");
    }

    static IEnumerator StopSelling() => WithServer(static server => server.StopSelling());

    static IEnumerator MoveClock(string by) => WithServer(server => server.MoveClock(ReadSpan(by)));

    static IEnumerator TurnComputerClock(string by)
    {
        LocalServer.ComputerClockError += by.StartsWith('-') ? -ReadSpan("+" + by[1..]) : ReadSpan(by);
        yield break;
    }

    static IEnumerator WithServer(Action<GameServer.Host> action)
    {
        while (!LocalServer.Started.IsFinished)
            yield return null;
        action(LocalServer.Running ?? throw new DriveException("the game has no server of its own"));
    }

    static TimeSpan ReadSpan(string text)
    {
        if (
            text is not ['+', .. var digits, var unit]
            || !double.TryParse(digits, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var count)
        )
            throw new DriveException($"'{text}' is no time such as +3d");
        return unit switch
        {
            'd' => TimeSpan.FromDays(count),
            'h' => TimeSpan.FromHours(count),
            'm' => TimeSpan.FromMinutes(count),
            's' => TimeSpan.FromSeconds(count),
            _ => throw new DriveException("the units of time are d, h, m and s"),
        };
    }
}
