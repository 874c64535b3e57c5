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
    Console.Error.WriteLine(e.Message);
    return 2;
}
catch (Engine.HostException e)
{
    Console.Error.WriteLine(e.Message);
    return Engine.HostException.ExitCode;
}
