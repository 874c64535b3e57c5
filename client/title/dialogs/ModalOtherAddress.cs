namespace KITRA.SceneTitle;

using KITRA.Modal;

/// <summary>Asks at a new address whether its server is one that the player knows under another.</summary>
public sealed class ModalOtherAddress : ModalBase
{
    /// <summary>Half a row shows that there are more.</summary>
    const float HighestList = 272;

    public required Text textPresent,
        textReadable;
    public required KITRA.Modal.Button rowTemplate,
        buttonNone;
    public required ScrollView scroll;
    string? chosen;
    bool isAnswered;

    /// <summary>The outcome is the address that the player names, or null. Meanwhile the back key stays the title's.</summary>
    public static IEnumerator Ask(IReadOnlyList<string> addresses)
    {
        using (new Hold(Off.Loading))
        {
            var dialog = Templates.Load<ModalOtherAddress>("Title/Modal_OtherAddress")!;
            dialog.Fill(Platform.Account.Server, addresses);
            yield return dialog.Open();
            yield return Wait.Until(() => dialog.isAnswered);
            yield return dialog.Close();
            dialog.Node.Destroy();
            yield return new Outcome(dialog.chosen);
        }
    }

    void Fill(string present, IReadOnlyList<string> addresses)
    {
        SetText(textPresent, present);
        // Codes that only ever went out enciphered would now be readable on their way.
        SetActive(textReadable, !IsEnciphered(present) && addresses.Any(IsEnciphered));
        foreach (var address in addresses)
        {
            var row = Instantiate(rowTemplate, scroll.Content)!;
            var label = address == IAccount.UnknownServer ? LocalizeManager.Get("TITLE_ADDRESS_UNKNOWN") : address;
            row.Init(label, () => Answer(address));
            SetActive(row, true);
        }
        scroll.Node.Size = scroll.Node.Size with { Y = Math.Min(scroll.Content!.Height, HighestList) };
        var none = Platform.Account.HasSignedIn ? "TITLE_INHERIT_MISSMATCH_CANCEL" : "TITLE_ADDRESS_NONE";
        buttonNone.Init(LocalizeManager.Get(none), () => Answer(null));
    }

    static bool IsEnciphered(string address) => address.StartsWith("https:", StringComparison.Ordinal);

    void Answer(string? address)
    {
        chosen = address;
        isAnswered = true;
    }
}
