namespace Tests.Server;

using System.Text;
using Shouldly;
using Xunit;

/// <summary>The end of an account.</summary>
public sealed class DeletionTests : ServerTests
{
    [Fact]
    public async Task What_a_deleted_account_told_stays_neither_in_the_file_nor_in_the_next_copy()
    {
        const string told = "Lives at the old pier";
        using var client = Client();
        await client.Login();
        await client.Do("user/setUserIntroduction", new { introduction = told });
        bool IsKept() =>
            Directory
                .GetFiles(Options.DataFolder, "*.db*", SearchOption.AllDirectories)
                .Any(file => File.ReadAllBytes(file).AsSpan().IndexOf(Encoding.UTF8.GetBytes(told)) >= 0);

        await Restart();
        IsKept().ShouldBeTrue();
        client.Retarget(Host.BaseUrl);
        await client.Do("user/DeleteUser");
        await Restart();
        IsKept().ShouldBeFalse();
    }
}
