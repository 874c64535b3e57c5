using Bench;
using Engine;
using static SDL.SDL3;

// Bench CONTENT [--save FOLDER]: prints the figures, or saves what the busy screen looks like.
if (args is [_])
{
    Calls.Run();
}
else if (args is [_, "--calls"])
{
    Calls.Run();
    return 0;
}
Assets.MountFolder(args[0]);
try
{
    using var host = new WindowHost(new WindowOptions { Title = "Bench" });
    Host.Current = host;
    SDL_GL_SetSwapInterval(0);
    if (args is [_, "--save", var folder])
    {
        Frames.Save(host, 3, folder);
        return 0;
    }
    Frames.Run(host, "busy screen", 3);
    Frames.Run(host, "busy screen without blur", 0);
    FrameLoop.Reset();
    return 0;
}
catch (HostException e)
{
    Console.Error.WriteLine(e.Message);
    return HostException.ExitCode;
}
