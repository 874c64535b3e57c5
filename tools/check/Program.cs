using Check;
using Engine;
using KITRA.App;

var root = Places.Root;
var packages = Places.Content;
if (!Directory.Exists(packages) || !Directory.Exists(Path.Combine(root, ".build", "tables")))
{
    Console.Error.WriteLine("The content is not packed yet: dotnet run --project tools/pack");
    return 1;
}
Assets.MountFolder(packages);
Templates.ReadTokens(File.ReadAllText(Path.Combine(root, "content", "ui", "tokens.json")));
Layers.Register<VemraUtil.Layer>();
Log.Sink = static (_, _) => { }; // the faults come sorted below

var faults = new Checker(
    Path.Combine(root, "client"),
    Path.Combine(root, "content", "texts"),
    typeof(VemraUtil.Layer).Assembly
).Run();
var masters = new TableCheck(root, faults);
masters.Run();
new ServerTableCheck(root, masters, faults).Run();
new PageCheck(root, faults).Run();
SoundCheck.Run(root, faults);

// All levels of a skill have the same fault.
faults = [.. faults.Distinct()];
foreach (var fault in faults)
    Console.Error.WriteLine(fault);
Console.WriteLine(
    faults.Count == 0 ? "check: all templates, clips, texts and tables are sound" : $"check: {faults.Count} faults"
);
return faults.Count == 0 ? 0 : 1;
