using KITRA.App;

if (args is ["--help" or "-h"])
{
    Console.WriteLine(StartOptions.Help);
    return 0;
}
try
{
    return Game.Run(StartOptions.Read(args));
}
catch (Exception e) when (e is ArgumentException or IOException or UnauthorizedAccessException)
{
    return Fail(e.Message, 2);
}
catch (Engine.HostException e)
{
    return Fail(e.Message, Engine.HostException.ExitCode);
}

// Whoever started the game by a double click or a shortcut has no terminal to read in; a script has its own log.
int Fail(string reason, int code)
{
    Console.Error.WriteLine(reason);
    if (Console.IsErrorRedirected && !args.Contains("--drive") && !args.Contains("--headless"))
        Engine.WindowHost.ShowError("KITRA", reason);
    return code;
}
