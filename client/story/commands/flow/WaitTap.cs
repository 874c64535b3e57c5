namespace KITRA.Adv.Commands;

/// <summary>Waits for a tap, on the chat room while one is open, or for auto-play.</summary>
public sealed class WaitTap : Base
{
    public override IEnumerator Exec()
    {
        var talk = main.CurrentSnsTalkVC;
        if (talk == null && menu == null)
            yield break;
        menu?.StartAutoPlayTimer();
        talk?.IsClick = false;
        menu?.IsClick = false;
        while (!(talk?.IsClick ?? menu!.IsClick) && menu is not { IsMessageContinuable: true } && !main.IsCommandAbort)
            yield return null;
        menu?.StopAutoPlayTimer();
    }
}
