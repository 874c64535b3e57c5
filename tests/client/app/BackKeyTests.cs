namespace Tests.Client;

using Engine;
using KITRA;
using KITRA.Common.Loading;
using Shouldly;
using Tests.Screens;
using Xunit;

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

    /// <summary>A dialog that pushes its action when shown, and leaves the rest to the stack.</summary>
    sealed class Dialog : Component
    {
        public int Closed;

        protected internal override void OnEnable() => BackButtonManager.SetBackAction(Close);

        void Close() => Closed++;
    }

    [Fact]
    public void A_hidden_dialog_does_not_hear_the_key_and_comes_to_the_top_when_shown_again()
    {
        BackButtonManager.Init();
        Dialog[] dialogs = [Add(), Add()];
        dialogs[1].Node.Active = false;
        Stage.Press(Key.Escape);
        dialogs[1].Node.Active = true;
        dialogs[0].Node.Active = false;
        dialogs[0].Node.Active = true;
        using (new Hold(Off.BackKey))
            Stage.Press(Key.Escape);
        Stage.Press(Key.Escape);
        dialogs[1].Node.Destroy();
        Stage.Press(Key.Escape);
        dialogs.Select(dialog => dialog.Closed).ShouldBe([2, 0]);

        static Dialog Add()
        {
            var node = new Node("Dialog");
            Scenes.Kept.Add(node);
            return node.Add<Dialog>();
        }
    }

    [Fact]
    public void The_key_takes_the_top_action_but_not_during_loading_or_transitions()
    {
        VemraUtil.EventSystemInstance.Enabled = false;
        Stage.Press(Key.Escape);
        log.ShouldBe(["c"]);
        LoadingManager.SetSimpleLoading(true);
        Stage.Press(Key.Escape);
        BackButtonManager.SetBackAction(A, duringLoading: true);
        Stage.Press(Key.Escape);
        Stage.Press(Key.Escape);
        log.ShouldBe(["c", "a"]);
        LoadingManager.SetSimpleLoading(false);
        BackButtonManager.BackStop = true;
        Stage.Press(Key.Escape);
        BackButtonManager.SetBackAction(C);
        Stage.Press(Key.Escape);
        log.ShouldBe(["c", "a", "c"]);
        VemraUtil.EventSystemInstance.Reset();
    }
}
