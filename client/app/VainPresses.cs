namespace KITRA.App;

using System.Text.RegularExpressions;
using global::Common.Modal;
using KITRA.Common;

/// <summary>
/// Perhaps nobody waits for the answers of a screen or dialog any more: then the player presses its buttons, or Escape, and
/// nothing changes. A dialog may even have faded out, and still cover the screen.
/// </summary>
sealed partial class VainPresses
{
    const int Most = 3;
    const float SecondsToAnswer = 1;

    /// <summary>By button, or by the dialog that Escape should close.</summary>
    readonly Dictionary<Component, int> vain = [];
    Component? pressed;
    string before = "";
    float waited;

    /// <summary>Asked once a frame: the player has tried one thing often enough.</summary>
    public bool AreTooMany()
    {
        if (pressed == null || Rescue.IsConnecting)
        {
            pressed = Pressed;
            before = pressed == null ? "" : Look();
            waited = 0;
            return false;
        }
        waited += Clock.UnscaledDelta;
        var isOver = waited >= SecondsToAnswer;
        if (!isOver && Clock.Frame % Rescue.FramesBetweenLooks != 0)
            return false;
        // A short message that is said again stands as before.
        var isVain = Look() == before && !ToastCommonManager.IsToastNow;
        if (isVain && !isOver)
            return false;
        var times = isVain ? vain.GetValueOrDefault(pressed) + 1 : 0;
        vain[pressed] = times;
        pressed = null;
        return times >= Most;
    }

    static Component? Pressed =>
        Input.IsPressed(Key.Escape) ? ModalBlur.Latest
        : Input.Touches is [{ Phase: TouchPhase.Began } touch, ..]
        && InputSystem.ClickTarget(InputSystem.HitTest(touch.Position)?.Node)?.Get<Button>() is { IsInteractable: true } button
            ? button
        : null;

    /// <summary>What a button could change: words, but no running clocks, and what is lit or ticked.</summary>
    static string Look() =>
        string.Join(
            '\n',
            new Surface()
                .Entries.Select(static entry => entry.Graphic)
                .Where(static graphic => graphic is not Particles)
                .Select(static graphic => graphic is Text label ? RunningClock().Replace(label.Value, "") : graphic.Node.Name)
        );

    [GeneratedRegex(@"\d+:\d\d")]
    private static partial Regex RunningClock();
}
