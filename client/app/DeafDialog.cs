namespace KITRA.App;

using System.Text.RegularExpressions;
using global::Common.Modal;

/// <summary>
/// A dialog that was open when something broke down. Perhaps nobody waits for its answer any more: then the player presses
/// its buttons or Escape, and nothing changes. It may even have faded out, and still cover the screen.
/// </summary>
sealed partial class DeafDialog(ModalBlur dialog)
{
    const int MostPresses = 3;
    const float SecondsToAnswer = 1;

    public ModalBlur Dialog => dialog;

    string? before;
    float waited;
    int vain;

    /// <summary>Asked once a frame: the player has tried often enough.</summary>
    public bool IsDeaf()
    {
        if (!dialog.Exists() || ModalBlur.Latest != dialog || Background.Pending > 0)
            before = null;
        else if (before == null && IsPressed)
        {
            before = Look();
            waited = 0;
        }
        else if (before != null && (waited += Clock.UnscaledDelta) >= SecondsToAnswer)
        {
            vain = before == Look() ? vain + 1 : 0;
            before = null;
        }
        return vain >= MostPresses;
    }

    static bool IsPressed =>
        Input.IsPressed(Key.Escape)
        || Input.Touches is [{ Phase: TouchPhase.Began } touch, ..]
            && InputSystem.ClickTarget(InputSystem.HitTest(touch.Position)?.Node)?.Get<Button>() is { IsInteractable: true };

    /// <summary>What a button could change: words, but no running clocks, and what is lit or ticked.</summary>
    string Look() =>
        string.Join(
            '\n',
            dialog
                .Node.GetAll<Graphic>(hidden: false)
                .Where(static graphic => graphic.IsActive)
                .Select(static graphic => graphic is Text label ? RunningClock().Replace(label.Value, "") : graphic.Node.Name)
        );

    [GeneratedRegex(@"\d+:\d\d")]
    private static partial Regex RunningClock();
}
