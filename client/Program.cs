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
catch (Exception e) when (e is ArgumentException or Engine.HostException)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}
