namespace KITRA.Adv.Commands;

/// <summary>Draws a line across the chat.</summary>
public sealed class SnsSeparator : Base
{
    public override IEnumerator Exec()
    {
        if (main.CurrentSnsTalkVC is { } talk)
            yield return talk.AddSeparator(talk.CurrentId + 1, false, false);
    }
}
