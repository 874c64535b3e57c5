namespace Common.Modal;

using KITRA.Modal;

/// <summary>What keys do in a dialog that has just opened: its only field takes the typing, and Enter presses the golden button.</summary>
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

    /// <summary>None where there is a choice between several, and where it would pay.</summary>
    public static Node? MainButton()
    {
        if (ModalBlur.Top is not { } dialog)
            return onScreen.Exists() && onScreen.ActiveInTree && FocusRing.IsReached(onScreen) ? onScreen : null;
        var golden = dialog
            .Node.GetAll<Engine.Button>()
            .Where(static button => button is { IsActive: true, IsInteractable: true, Focus.Name: Gold })
            .Select(static button => button.Node)
            .Where(FocusRing.IsReached)
            .ToList();
        return golden is [var only] && only.Get<KITRA.Modal.Button>() is not { isPayment: true } ? only : null;
    }

    public static IEnumerator GiveCaret(ModalBlur dialog)
    {
        // Whoever opens it fills it in first.
        yield return null;
        if (dialog.Node.GetAll<TextInput>().Where(static field => field.IsActive).ToList() is not [var only])
            yield break;
        only.PassesEscape = true;
        yield return Wait.Until(() => !only.Exists() || only.IsInteractable);
        if (only.Exists())
            only.Select();
    }
}
