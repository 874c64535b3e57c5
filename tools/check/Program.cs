using Check;
using Engine;

var root = FindRoot();
var packages = Path.Combine(root, ".build", "content");
if (!Directory.Exists(packages) || !Directory.Exists(Path.Combine(root, ".build", "tables")))
{
    Console.Error.WriteLine("The content is not packed yet: dotnet run --project tools/pack");
    return 1;
}
Assets.MountFolder(packages);
Templates.ReadTokens(File.ReadAllText(Path.Combine(root, "content", "ui", "tokens.json")));
Layers.Register<VemraUtil.Layer>();
Log.Sink = static (_, _) => { }; // the faults come sorted below

var faults = new Checker(Path.Combine(root, "client"), Path.Combine(root, "content", "texts"), typeof(VemraUtil.Layer).Assembly).Run();
new TableCheck(root, faults).Run();
new PageCheck(root, faults).Run();
foreach (var fault in faults) Console.Error.WriteLine(fault);
Console.WriteLine(faults.Count == 0 ? "check: all templates, clips, texts and tables are sound" : $"check: {faults.Count} faults");
return faults.Count == 0 ? 0 : 1;

static string FindRoot()
{
    foreach (var start in new[] { Directory.GetCurrentDirectory(), AppContext.BaseDirectory })
        for (var folder = new DirectoryInfo(start); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "client")) && Directory.Exists(Path.Combine(folder.FullName, "content"))) return folder.FullName;
    throw new DirectoryNotFoundException("no client and content folders here or above");
}
