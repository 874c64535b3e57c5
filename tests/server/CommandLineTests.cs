namespace Tests.Server;

using System.Diagnostics;
using Shouldly;
using Xunit;

/// <summary>What whoever starts a server sees of a slip.</summary>
public sealed class CommandLineTests : ServerTests
{
    [Theory]
    [InlineData("--bogus", "unknown option --bogus")]
    [InlineData("--port 0 --data {folder}/data", "another game or server uses the folder")]
    [InlineData("--port 0 --data {folder}/long-closed", "over a month after these accounts were last in use")]
    [InlineData("--port {port} --data {folder}/other", "is taken by another program")]
    [InlineData("--port 0 --data {folder}/other --certificate {folder}/none.pem", "Could not find file")]
    [InlineData("--port 0 --content {folder}/mistyped", "mistyped' holds no packed content")]
    [InlineData("--port 0 --tables {folder}/content", "content' holds no master tables")]
    public async Task A_slip_is_told_in_one_line(string options, string reason)
    {
        File.WriteAllText(Path.Combine(Options.ContentFolder!, "assetlist.dat"), "");
        Host.ledger.Read(accounts =>
        {
            accounts.CopyTo(Path.Combine(Directory.CreateDirectory(Path.Combine(Folder, "long-closed")).FullName, "server.db"));
            return 0;
        });
        var line = options.Replace("{folder}", Folder).Replace("{port}", $"{new Uri(Host.BaseUrl).Port}");
        using var server = Process.Start(
            new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "GameServer"),
                $"{line} --tables {Options.TablesFolder} --content {Options.ContentFolder}"
            )
            {
                RedirectStandardError = true,
            }
        )!;
        var told = (await server.StandardError.ReadToEndAsync()).TrimEnd();
        await server.WaitForExitAsync();
        server.ExitCode.ShouldBe(2);
        told.ShouldContain(reason);
        told.ShouldNotContain('\n');
    }
}
