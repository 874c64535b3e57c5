namespace Common.Modal;

using KITRA.Common.Card;
using KITRA.Common.Item;

/// <summary>
/// What keys do in a dialog that has just opened, or that another one has left: its only field takes the typing, and Enter
/// presses the main button.
/// </summary>
static class DialogKeys
{
    const string Gold = "parts/button-primary-focus";

    static Node? onScreen;

    /// <summary>Lets Enter press this button as long as it is shown and no dialog is open.</summary>
    public static void Offer(Node button)
    {
        onScreen = button;
        FocusRing.MainButton = MainButton;
    }

    /// <summary>The golden button, or one that stands alone. None where there is a choice between several, and where it would pay.</summary>
    public static Node? MainButton()
    {
        var dialog = InFront.Top;
        // A service asks to pay there, or to post.
        if (dialog is SystemPanel)
            return null;
        if (dialog == null)
            return onScreen.Exists() && onScreen.ActiveInTree && FocusRing.IsReached(onScreen) ? onScreen : null;
        var buttons = dialog.Node.GetAll<Engine.Button>().Where(static button => button.IsActive).ToList();
        // Rows and the ground, which can be tapped too, have another shape. Some dialogs close by a tap on the ground alone.
        if (buttons.Exists(static button => LookOf(button) != ""))
            buttons.RemoveAll(static button => LookOf(button) == "");
        // A reward's icon only tells what it is.
        buttons.RemoveAll(static button => button.Node.Get<ItemSUI>() != null || button.Node.Get<CardPartsSUI>() != null);
        if (buttons.Exists(static button => LookOf(button) == Gold))
            buttons.RemoveAll(static button => LookOf(button) != Gold || !CanPress(button));
        return buttons is [{ MustBeMeant: false } only] && CanPress(only) ? only.Node : null;
    }

    static string LookOf(Engine.Button button) =>
        button.Focus?.Name is { } name && name.StartsWith("parts/button-", StringComparison.Ordinal) ? name : "";

    static bool CanPress(Engine.Button button) => button.IsInteractable && FocusRing.IsReached(button.Node);

    public static IEnumerator GiveCaret(Node dialog)
    {
        // Whoever opens it fills it in first.
        yield return null;
        if (dialog.GetAll<TextInput>().Where(static field => field.IsActive).ToList() is not [var only])
            yield break;
        only.PassesEscape = true;
        yield return Wait.Until(() => !only.Exists() || only.IsInteractable);
        if (only.Exists())
            only.SelectAll();
    }
}
