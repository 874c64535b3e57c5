namespace Tests.Client.Story;

using Engine;
using KITRA.Adv;
using Shouldly;
using Tests.Screens;
using Xunit;

public sealed class MenuTests
{
    [Fact]
    public void A_shared_picture_shows_no_button_even_of_a_story_read_before()
    {
        using var stage = new Stage();
        var menu = Templates.Load<MenuManager>("Adv/Menu", Node.Create("Canvas").Add<Canvas>().Node)!;
        menu.Init(new() { IsReplay = true });
        FrameLoop.Run(2);
        string[] Shown() =>
            [
                .. menu
                    .Node.GetAll<Button>(hidden: false)
                    .Select(button => button.Node)
                    .Where(node => Screen.Width > node.ToScreen(node.Rect.Centre).X)
                    .Select(node => node.Name),
            ];

        Shown().ShouldContain("buttonSkipAgain");
        menu.BeforeShare();
        Shown().ShouldBeEmpty();
        menu.AfterShare();
        Shown().ShouldContain("buttonSkipAgain");
    }

    [Fact]
    public void The_buttons_come_back_to_the_edge_of_a_window_that_was_resized_while_a_photo_was_open()
    {
        using var stage = new Stage();
        var menu = Templates.Load<MenuManager>("Adv/Menu", Node.Create("Canvas").Add<Canvas>().Node)!;
        menu.Init(new());
        float FromEdge() => Screen.Width - menu.toggleMenu.Node.ToScreen(default).X;
        var before = FromEdge();

        menu.BeforeShare();
        Screen.Resize(1750, 750);
        FrameLoop.Run(2);
        menu.AfterShare();
        FromEdge().ShouldBe(before, .1f);
    }
}
