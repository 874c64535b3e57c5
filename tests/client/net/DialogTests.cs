namespace Tests.Client;

using Engine;
using KITRA;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network;
using KITRA.Network.Api;
using Shouldly;
using Tests.Screens;
using VemraUtil;
using Xunit;

/// <summary>Troubles as the player meets them: real dialogs over a screen that waits with its input off.</summary>
public sealed class DialogTests : IDisposable
{
    readonly Stage stage = new();
    readonly INetworkDialogs before = NetworkManager.Dialogs;

    public DialogTests()
    {
        NetworkManager.Dialogs = new NetworkDialogs();
        // Not home, which switches input on and opens dialogs of its own.
        Stage.Load(SceneId.Test_SceneHomeApp);
        FrameLoop.Run(60);
        LoadingManager.SetSimpleLoading(true);
        EventSystemInstance.Enabled = false;
        Internet.Forced = false;
    }

    public void Dispose()
    {
        Internet.Forced = null;
        EventSystemInstance.Reset();
        NetworkManager.Dialogs = before;
        stage.Dispose();
    }

    static ModalCommon Dialog()
    {
        Stage.Run(() => ModalManager.ObjectList.Exists(x => x.Exists()));
        FrameLoop.Run(40);
        return ModalManager.ObjectList.Single(x => x.Exists()).Get<ModalCommon>()!;
    }

    [Fact]
    public void The_overlay_comes_back_after_a_refusal_unless_its_owner_has_finished()
    {
        LoadingManager.SetSimpleLoading(true);
        using (new Hold(Off.Loading))
            LoadingManager.IsViewSimple.ShouldBeFalse();
        LoadingManager.IsViewSimple.ShouldBeTrue();
        using (new Hold(Off.Loading))
            LoadingManager.SetSimpleLoading(false);
        LoadingManager.IsViewSimple.ShouldBeFalse();
    }

    [Theory, InlineData(true, false), InlineData(false, false), InlineData(true, true)]
    public void The_dialog_can_be_closed_behind_the_loading_overlay(bool byTap, bool asyncFirst)
    {
        new UserGetConfig().Send(asyncFirst);
        new UserGetConfig().Send(!asyncFirst); // its dialog waits for the first one
        var dialog = Dialog();
        dialog.textTitle!.Value.ShouldNotContain("NETWORK");
        Internet.Forced = null;
        if (byTap)
            Stage.Tap(dialog.buttonPositive!.Node);
        else
            Stage.Press(Key.Escape);
        Stage.Run(() => !dialog.Exists());
        Dialog().ShouldNotBe(dialog);
        InputSystem.Enabled.ShouldBeTrue();
        NetworkManager.Reset();
        FrameLoop.Run(2);
        (ModalManager.ObjectList.Exists(x => x.Exists()), InputSystem.Enabled).ShouldBe((false, false));
    }
}
