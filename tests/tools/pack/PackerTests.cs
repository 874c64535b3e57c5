namespace Tests.Tools;

using Pack;
using Shouldly;
using Xunit;

public sealed class PackerTests
{
    [Fact]
    public void A_full_disk_is_known_as_such_and_gets_no_half_files()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "only Linux has a device that is always full");
        var folder = Directory.CreateTempSubdirectory("pack").FullName;
        try
        {
            var file = Path.Combine(folder, "story.pack");
            File.WriteAllText(file, "the last one");
            File.CreateSymbolicLink(file + ".new", "/dev/full");
            var fault = Should.Throw<IOException>(() => Packer.Write(file, new byte[10_000]));
            Packer.IsDiskFull(new AggregateException(fault)).ShouldBeTrue();
            Directory.GetFiles(folder).ShouldBe([file]);
            File.ReadAllText(file).ShouldBe("the last one");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
