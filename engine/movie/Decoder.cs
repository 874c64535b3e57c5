namespace Engine;

using System.Diagnostics;
using System.Globalization;
using System.IO.Pipes;
using System.Runtime.InteropServices;

/// <summary>The program "ffmpeg", which decodes movies if it is installed.</summary>
static partial class Decoder
{
    // Movies may come from somebody else's server. Other formats are lists that may name any file of this machine,
    // and each further codec is one more that may have a hole. Some systems have only libopenh264 for h264.
    static readonly string[] caution = ["-format_whitelist", "mp4", "-codec_whitelist", "h264,libopenh264,aac,mjpeg,mov_text"];

    static readonly Lazy<string?> program = new(Find);

    public static bool IsInstalled => program.Value != null;

    static string? Find()
    {
        var name = OperatingSystem.IsWindows() ? "ffmpeg.exe" : "ffmpeg";
        var path = Environment.GetEnvironmentVariable("PATH") ?? "";
        // A published game brings one along.
        foreach (var folder in path.Split(Path.PathSeparator).Prepend(AppContext.BaseDirectory))
            if (Path.IsPathFullyQualified(folder) && Path.Combine(folder, name) is var file && File.Exists(file))
                return file;
        return null;
    }

    /// <summary>Starts it on an address that <see cref="MovieRelay"/> gave or a file; what it makes comes through its standard output.</summary>
    public static Process Start(string input, double from, bool loop, params IEnumerable<string> output)
    {
        var start = new ProcessStartInfo(program.Value!)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            UseShellExecute = false,
            CreateNoWindow = true,
        };
        // It would ask the player's proxy for this machine's own address.
        start.Environment.Remove("http_proxy");
        var arguments = start.ArgumentList;
        foreach (var part in (string[])["-v", "error", "-nostdin", .. caution])
            arguments.Add(part);
        if (loop)
        {
            arguments.Add("-stream_loop");
            arguments.Add("-1");
        }
        if (from > 0)
        {
            arguments.Add("-ss");
            arguments.Add(from.ToString("F3", CultureInfo.InvariantCulture));
        }
        arguments.Add("-i");
        // Without the prefix a colon in a file's name would name a protocol.
        arguments.Add(input.StartsWith("http://", StringComparison.Ordinal) ? input : "file:" + Path.GetFullPath(input));
        foreach (var part in output)
            arguments.Add(part);
        arguments.Add("pipe:1");
        var process = Process.Start(start)!;
        Widen(process.StandardOutput.BaseStream);
        return process;
    }

    // A picture has megabytes, a pipe holds 64 KB: on a busy machine the many hand-overs alone take longer than the movie.
    static void Widen(Stream output)
    {
        const int setPipeSize = 1031,
            megabyte = 1 << 20;
        if (!OperatingSystem.IsLinux() || output is not PipeStream pipe)
            return;
        try
        {
            _ = Control((int)pipe.SafePipeHandle.DangerousGetHandle(), setPipeSize, megabyte);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        { /* It stays as it was. */
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "fcntl")]
    private static partial int Control(int file, int command, int value);

    public static void End(Process process)
    {
        try
        {
            process.Kill();
        }
        catch (Exception e) when (e is InvalidOperationException or System.ComponentModel.Win32Exception) { } // it has ended by itself
    }
}
