namespace KITRA.LoginBonus.Animation;

using VemraUtil.Animation;

/// <summary>The ribbons that sweep over the screen and hide the change from one card to the next.</summary>
public sealed class LineRootAnimation : AnimationBase
{
    const string loginWindowLineInClipName = "Login_Window_Line_In",
        loginWindowLineOutClipName = "Login_Window_Line_Out";

    /// <summary>Both are null while there are no ribbons.</summary>
    public static Func<IEnumerator>? Call_LoginWindowLineIn { get; private set; }
    public static Func<IEnumerator>? Call_LoginWindowLineOut { get; private set; }

    /// <summary>Runs once, when the ribbons next cover the screen.</summary>
    public static Action? OnFinishedLineInOneShot { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Call_LoginWindowLineIn = PlayLoginWindowLineIn;
        Call_LoginWindowLineOut = PlayLoginWindowLineOut;
    }

    protected override void OnDestroy()
    {
        Call_LoginWindowLineIn = null;
        Call_LoginWindowLineOut = null;
        base.OnDestroy();
    }

    IEnumerator PlayLoginWindowLineIn()
    {
        yield return Play(loginWindowLineInClipName);
        var oneShot = OnFinishedLineInOneShot;
        OnFinishedLineInOneShot = null;
        oneShot?.Invoke();
    }

    IEnumerator PlayLoginWindowLineOut()
    {
        yield return Play(loginWindowLineOutClipName);
    }
}
