namespace Tests.Client;

using KITRA.App;
using Shouldly;
using Xunit;

public sealed class CopyFilesTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("copy-files").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_copy_laid_over_an_older_one_drops_what_only_that_had_once_it_is_whole()
    {
        Write("content/texts.pack", "older texts");
        Write("templates/home/Bubble.xml", "old");
        Write("files.txt", "");
        CopyFiles.Tidy(folder).ShouldBeFalse("the disk was full when the list came");
        Write("files.txt", "   3 templates/ui/Bubble.xml\n  5 content/texts.pack\nend\n");
        CopyFiles.Tidy(folder).ShouldBeFalse("a file is missing");
        Write("templates/ui/Bubble.xml", "new");
        CopyFiles.Tidy(folder).ShouldBeFalse("one is still the older copy's");
        File.Exists(Path.Combine(folder, "templates/home/Bubble.xml")).ShouldBeTrue();

        Write("content/texts.pack", "texts");
        // Systems may name the folder in another way, as Windows does by "PROGRA~1".
        CopyFiles.Tidy(Path.Combine(folder, "..", Path.GetFileName(folder))).ShouldBeTrue();
        Directory
            .GetFiles(folder, "*", SearchOption.AllDirectories)
            .Select(Path.GetFileName)
            .ShouldBe(["files.txt", "texts.pack", "Bubble.xml"], ignoreOrder: true);
    }

    void Write(string path, string text)
    {
        var file = Path.Combine(folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
