using System.Globalization;
using Pack;

// The game's files are the same on every computer: "1,000", not "1.000" where its region writes so.
CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
Engine.SystemMemory.GiveBackPictures();

var root = Source.FindRoot();
var target = Path.Combine(root, ".build", "content");
for (var i = 0; i < args.Length; i++)
{
    if (args[i] == "--out" && i + 1 < args.Length)
        target = Path.GetFullPath(args[++i]);
    else
    {
        Console.Error.WriteLine("pack [--out DIR]   turns content/ into the packages the game reads");
        return 2;
    }
}
var content = Path.Combine(root, "content");
try
{
    Console.WriteLine($"tables: {Pack.Tables.Making.Run(new Source(content), Path.Combine(root, ".build", "tables"))} made");
    // A published copy takes them along.
    Engine.FontFiles.Copy(Engine.Fonts.Families, Path.Combine(root, ".build", "fonts"));
    return new Packer(content, target).Run();
}
catch (UnknownName fault)
{
    Console.Error.WriteLine($"error: {new Source(content).PlaceOf(fault.Name)}{fault.Message}");
    return 1;
}
catch (Exception fault) when (fault is InvalidDataException || Packer.IsDiskFull(fault))
{
    // Its own words say enough; a stack would only hide them.
    Console.Error.WriteLine($"error: {fault.Message}");
    return 1;
}
