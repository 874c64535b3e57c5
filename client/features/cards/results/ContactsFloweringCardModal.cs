namespace KITRA.SceneContacts;

using KITRA.Common.Card;

/// <summary>The card blooms: a flower opens behind it, and under a flash it takes its second print.</summary>
public sealed class ContactsFloweringCardModal : ContactsDialog
{
    public required CardLUI cardL,
        bloomedCardL;
    public required Text cardNameText;
    Action? reloadAction;

    protected override string OutClip => "Flowering_Out";

    public void Init(AnyCard card, Action ReloadAction)
    {
        reloadAction = ReloadAction;
        // Both prints load now, so that the second is there when the flash clears.
        card.ShowIn(cardL, Math.Max(0, card.MaxImageNo - 1));
        card.ShowIn(bloomedCardL, card.MaxImageNo);
        cardNameText.Value = card.Face.Name;
    }

    public override void Close()
    {
        if (!anim.IsPlaying)
            base.Close();
    }

    /// <summary>The clip calls this as the print changes.</summary>
    public void CardChange() => reloadAction?.Invoke();
}
