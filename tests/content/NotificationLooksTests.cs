namespace Tests.Content;

using Engine;
using KITRA.Network;
using KITRA.Util.PushNofitication;
using Shouldly;
using Xunit;

/// <summary>What a minimised game tells is known by face and sound.</summary>
public sealed class NotificationLooksTests : Client.StoreStage
{
    readonly Package[] packages =
    [
        .. new[] { "senders", "sound" }.Select(name =>
            Assets.Mount(Package.Open(Path.Combine(Pack.Source.FindRoot(), ".build", "content", name + ".pack")))
        ),
    ];

    public override void Dispose()
    {
        foreach (var package in packages)
            Assets.Unmount(package);
        base.Dispose();
    }

    [Fact]
    public void Everybody_calls_with_their_own_face_and_voice_and_each_kind_sounds_its_own()
    {
        string[] kinds = ["ap_full", "job_complete", "incoming", "chat"];
        var people = Enumerable.Range((int)CharacterNo.Tavrin, (int)CharacterNo.Jaspin).ToArray();
        var looks = kinds.SelectMany(kind => people.Select(no => NotificationProfiles.Find($"{kind}_{no:D3}"))).ToArray();
        var news = NotificationProfiles.Find("news");

        looks.Select(look => look.Picture.ShouldNotBeNull().Name).Distinct().Count().ShouldBe(people.Length);
        looks.ShouldAllBe(look => look.Sounds.Count == 2);
        looks.Append(news).Select(look => look.Sounds[0].Clip).Distinct().Count().ShouldBe(kinds.Length + 1);
        looks.Select(look => look.Sounds[1].Clip).Distinct().Count().ShouldBe(2 * people.Length, "a glad and a calm word each");
        news.Picture.ShouldBeNull();
    }
}
