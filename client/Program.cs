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

// Whoever started the game by a double click has no terminal to read in.
int Fail(string reason, int code)
{
    Console.Error.WriteLine(reason);
    if (args.Length == 0 && Console.IsErrorRedirected)
        Engine.WindowHost.ShowError("KITRA", reason);
    return code;
}
