/*
 * Chooses by the arguments between measuring and playing one of the child roles that the
 * measurements start. The table of parts pairs a name with an action, and the names given on the
 * command line select from it. Parts that need a window go through InWindow, which sets up the
 * host, runs the action and takes the host down again. The exit code is 2 for arguments that fit
 * no case, and a HostException ends with its own code.
 */
using Bench;
using Engine;
using static SDL.SDL3;

// Bench CONTENT GAME [PART…] prints the figures of these parts, or of all; the others are what the parts start themselves.
// In brief it leaves out the drives, which ./test plays among its tours.
var root = Path.Combine(args[0], "../..");
(string Name, Action Run)[] parts =
[
    .. (Effort.IsBrief ? [] : Screens.Names(root)).Select(name => (name, (Action)(() => Screens.Run(root, name)))),
    ("calls", Calls.Run),
    ("downloads", () => Downloads.Run(args[0])),
    ("stores", Stores.Run),
    ("start", () => Processes.CompareStart(args[0], args[1])),
    ("memory", () => Processes.CompareMemory(args[0])),
    ("costs", () =>
    {
        Assets.MountFolder(args[0]);
        Costs.Run();
    }),
    ("frames", () => InWindow(host =>
        {
            Frames.Run(host, "busy screen", 3);
            Frames.Run(host, "busy screen without blur", 0);
        })),
];
try
{
    // The order matters: the general case below also matches a content folder followed by
    // --plain-window, with no names left over, and would then run every part.
    switch (args)
    {
        case [_, "--plain-window"]:
            return PlainWindow.Run();
        case [_, "--memory", var side]:
            InWindow(host => Processes.TellMemory(host, side == "ours"));
            return 0;
        case [_, "--save", var folder]:
            InWindow(host => Frames.Save(host, 3, folder));
            return 0;
        case [_, _, .. var names] when names.All(name => parts.Any(part => part.Name == name)):
            // Going through the table rather than the names keeps its order and runs a part once
            // even if it is named twice.
            foreach (var part in parts)
                if (names.Length == 0 || names.Contains(part.Name))
                    part.Run();
            // Screens.Play sets this to 1 when a game fails, which lets the remaining parts run
            // and still reports the failure.
            return Environment.ExitCode;
        default:
            Console.Error.WriteLine(
                $"./bench measures all; ./bench PART… only these: {string.Join(", ", parts.Select(part => part.Name))}"
            );
            return 2;
    }
}
catch (HostException e)
{
    Console.Error.WriteLine(e.Message);
    return HostException.ExitCode;
}

void InWindow(Action<WindowHost> run)
{
    Assets.MountFolder(args[0]);
    using var host = new WindowHost(new WindowOptions { Title = "Bench" });
    Host.Current = host;
    // Without this the swap could wait for the display, and frame times would show its refresh
    // rate instead of the work.
    SDL_GL_SetSwapInterval(0);
    run(host);
    FrameLoop.Reset();
    Host.Current = null;
}
