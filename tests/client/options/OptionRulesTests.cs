namespace Tests.Client;

using Engine;
using KITRA.Data;
using KITRA.Option.Inherit;
using KITRA.Option.Modal;
using Shouldly;
using Tests.Screens;
using Xunit;
using static KITRA.Option.Modal.IconFilterType;

/// <summary>Which icons a filter lists and which transfer passwords are taken.</summary>
public sealed class OptionRulesTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(All, null, true)]
    [InlineData(All, 8, true)] // although "All" lacks that flag
    [InlineData(Chara1 | Chara7, 7, true)]
    [InlineData(Chara1 | Chara7, 2, false)]
    [InlineData(Chara8, 8, true)]
    [InlineData(Other, 8, false)]
    [InlineData(Other, 9, true)] // the player has not met this one
    [InlineData(Chara9, 9, false)]
    [InlineData(Other, 0, true)]
    [InlineData(Other, null, false)]
    [InlineData(Other | Chara12, 13, false)]
    public void A_filter_lists_the_icons_of_its_characters(IconFilterType filter, int? characterId, bool isListed)
    {
        CharacterManager.Set(new() { list = [new() { id = 8 }, new() { id = 13 }] });
        filter.Lists(characterId).ShouldBe(isListed);
    }

    /// <summary>Nothing of the address or the texts can add a field to the letter.</summary>
    [Fact]
    public void The_support_can_be_a_mail_address()
    {
        var seen = "";
        Browser.Instead = address => seen = address;
        ModalContact.OpenSupport("a&b@example.org");
        Browser.Instead = null;
        seen.ShouldStartWith("mailto:a%26b@example.org?subject=");
        seen.Split('&', '?').Length.ShouldBe(3);
    }

    [Theory]
    [InlineData("abc12", false)]
    [InlineData("abc123", true)]
    [InlineData("abcdefghij0123456789", true)]
    [InlineData("abcdefghij0123456789X", false)]
    [InlineData("abc_123", false)]
    [InlineData("abc１２３", false)]
    [InlineData("café123", false)]
    public void A_password_has_six_to_twenty_plain_letters_or_digits(string password, bool isValid) =>
        PasswordView.IsValid(password).ShouldBe(isValid);
}
