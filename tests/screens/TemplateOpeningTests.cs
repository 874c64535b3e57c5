namespace Tests.Screens;

using Engine;
using KITRA.Network;
using Shouldly;
using Xunit;

public sealed class TemplateOpeningTests
{
    /// <summary>One stage for all: they only have to open, in a row as in the game.</summary>
    [Fact]
    public void Every_template_and_scene_opens_and_closes_without_a_fault()
    {
        using var stage = new Stage();
        var opened = 0;
        foreach (var file in Templates.Index.Files.Where(file => file.Kind is "template" or "scene"))
        {
            var plan = Templates.PlanOf(file.Kind, file.Key);
            plan.ShouldNotBeNull(file.Shown);
            plan.Faults.Select(fault => fault.ToString()).ShouldBeEmpty();
            var canvas = Node.Create(file.Key);
            canvas.Add<Canvas>();
            // A scene would start its flow, which needs a server and a caller: the tours play those.
            canvas.Active = file.Kind != "scene";
            foreach (var root in plan.Make(canvas.Layer))
                root.SetParent(canvas);
            FrameLoop.Run(2);
            canvas.Destroy();
            // There is no server: a call that a template has sent would fail while another is open.
            NetworkManager.Reset();
            opened++;
        }
        FrameLoop.Run(2);
        opened.ShouldBeGreaterThan(20);
        stage.Faults.ShouldBeEmpty();
    }
}
