namespace GameServer;

using System.Net;
using System.Security.Cryptography;
using System.Text.Json;

/// <summary>One wished-for mishap; see POST /debug/next.</summary>
sealed class Fault
{
    /// <summary>Answer with this status instead of acting.</summary>
    public int? status { get; set; }

    /// <summary>timeout, cut, error, garbage: the call is not carried out. lost, half, late: it is.</summary>
    public string fault { get; set; } = "";

    /// <summary>How many calls it meets.</summary>
    public int count { get; set; } = 1;

    /// <summary>Only calls of this path; empty for any.</summary>
    public string path { get; set; } = "";

    /// <summary>Delay of a late answer.</summary>
    public double seconds { get; set; } = 1;

    public bool Acts => status == null && fault is "lost" or "half" or "late";
}

/// <summary>Makes the next answers go wrong on demand, so that a client's dialogs can be seen.</summary>
sealed class Faults
{
    static readonly string[] kinds = ["", "timeout", "cut", "error", "garbage", "lost", "half", "late"];

    readonly List<Fault> waiting = [];

    /// <summary>POST /debug/next with a fault as plain JSON; an empty object clears all. Only from this machine, and never from a web page.</summary>
    public async Task Order(HttpContext http)
    {
        if (
            http.Connection.RemoteIpAddress is not { } address
            || !IPAddress.IsLoopback(address)
            || http.Request.Headers.Origin.Count > 0
        )
        {
            http.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        Fault? fault = null;
        try
        {
            fault = await JsonSerializer.DeserializeAsync<Fault>(http.Request.Body);
        }
        catch (JsonException) { }
        if (fault == null || !Add(fault))
            http.Response.StatusCode = StatusCodes.Status400BadRequest;
    }

    /// <summary>False for a mishap that does not exist.</summary>
    public bool Add(Fault fault)
    {
        if (!kinds.Contains(fault.fault))
            return false;
        lock (waiting)
            if (fault.status == null && fault.fault == "")
                waiting.Clear();
            else
                waiting.Add(fault);
        return true;
    }

    public Fault? Take(string path)
    {
        lock (waiting)
        {
            var fault = waiting.Find(fault => fault.path == "" || fault.path == path);
            if (fault != null && --fault.count <= 0)
                waiting.Remove(fault);
            return fault;
        }
    }

    /// <summary>Ends a call that is not carried out.</summary>
    public static async Task Strike(HttpContext http, Fault fault)
    {
        switch (fault.fault)
        {
            case "timeout":
                try
                {
                    await Task.Delay(Timeout.Infinite, http.RequestAborted);
                }
                catch (OperationCanceledException) { }
                break;
            case "error":
                http.Response.StatusCode = StatusCodes.Status500InternalServerError;
                break;
            case "garbage":
                await http.Response.Body.WriteAsync(RandomNumberGenerator.GetBytes(203));
                break;
            default:
                http.Abort();
                break;
        }
    }

    /// <summary>Spoils the answer of a call that was carried out; true when nothing is left to send.</summary>
    public static async Task<bool> Spoil(HttpContext http, Fault fault, byte[] body)
    {
        if (fault.fault == "late")
        {
            await Task.Delay(TimeSpan.FromSeconds(fault.seconds), http.RequestAborted);
            return false;
        }
        if (fault.fault == "half")
        {
            http.Response.ContentLength = body.Length;
            await http.Response.Body.WriteAsync(body.AsMemory(0, body.Length / 2));
            await http.Response.Body.FlushAsync();
        }
        http.Abort();
        return true;
    }
}
