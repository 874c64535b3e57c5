namespace Tests.Client;

using Engine;
using KITRA;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>The look of the shared buttons.</summary>
public sealed class ButtonTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Diamonds_give_way_to_whatever_needs_their_place()
    {
        var button = Templates.Make("ui/Button", Node.Create("Canvas").Add<Canvas>().Node)!;
        var words = button.GetBelow<Text>()!;
        var diamonds = button.Get<ButtonDiamonds>()!;
        words.Value = "Close";
        diamonds.HasRoom.ShouldBeTrue();
        words.Value = "Back to the beginning";
        diamonds.HasRoom.ShouldBeFalse();
        button.Size = new(400, 72);
        diamonds.HasRoom.ShouldBeTrue();

        var icon = Node.Create("Icon", button);
        icon.Size = new(30, 30);
        icon.Add<Picture>().Color = Color.White;
        icon.AnchoredPosition = new(-165, 0);
        diamonds.HasRoom.ShouldBeFalse();
        icon.AnchoredPosition = new(-165, 40);
        icon.Active = false;
        icon.Active = true;
        diamonds.HasRoom.ShouldBeTrue("a mark at the corner leaves them free");
    }
}
