using Engine;
using KITRA;
using KITRA.Common.Loading;
using Shouldly;
using Tests.Screens;
using Xunit;

namespace Tests.Client;

public sealed class BackKeyTests : IDisposable
{
    readonly Stage stage = new();
    readonly List<string> log = [];

    public BackKeyTests() => Push();

    public void Dispose() => stage.Dispose();

    void A() => log.Add("a");

    void B() => log.Add("b");

    void C() => log.Add("c");

    void Push()
    {
        BackButtonManager.Init();
        foreach (var action in new[] { A, B, C })
            BackButtonManager.SetBackAction(action);
    }

    static string Left => string.Concat(BackButtonManager.backActions.Select(action => action.Method.Name));

    [Fact]
    public void Actions_leave_the_stack_by_method_and_owner()
    {
        BackButtonManager.DelBackAction(A);
        Left.ShouldBe("CBA");
        BackButtonManager.DelItemBackAction(B).ShouldBeTrue();
        Left.ShouldBe("CA");
        BackButtonManager.DelItemBackAction(new BackKeyOwner().A).ShouldBeFalse();
        Push();
        BackButtonManager.DelRangeBackAction(A).ShouldBeTrue();
        Left.ShouldBe("A");
    }

    sealed class BackKeyOwner
    {
        public void A() { }
    }

    [Fact]
    public void The_key_takes_the_top_action_but_not_during_loading_or_transitions()
    {
        VemraUtil.EventSystemInstance.Enabled = false;
        Stage.Press(Key.Escape);
        log.ShouldBe(["c"]);
        LoadingManager.SetSimpleLoading(true);
        Stage.Press(Key.Escape);
        BackButtonManager.LoadIgnore = true;
        Stage.Press(Key.Escape);
        Stage.Press(Key.Escape);
        log.ShouldBe(["c", "b"]);
        LoadingManager.SetSimpleLoading(false);
        BackButtonManager.BackStop = true;
        Stage.Press(Key.Escape);
        BackButtonManager.SetBackAction(C);
        Stage.Press(Key.Escape);
        log.ShouldBe(["c", "b", "c"]);
        VemraUtil.EventSystemInstance.Reset();
    }
}
