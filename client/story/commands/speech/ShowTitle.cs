namespace KITRA.Adv.Commands;

using KITRA.Common;

/// <summary>Shows the title card until a tap, or for a moment.</summary>
public sealed class ShowTitle : Base
{
    const float HoldTime = 2.5f;

    string text = "";
    float holdTime;

    public override void SetCommand(Command cmd)
    {
        text = MessageUtility.ReplaceSpace(ArgNext(cmd));
        holdTime = ArgNextFloat(cmd, HoldTime);
    }

    public override IEnumerator Exec()
    {
        if (Setting.titleView is not { } card)
            yield break;
        var title = MessageUtility.SplitByLanguage(text);
        yield return card.On(title);
        if (menu != null)
        {
            menu.IsClick = false;
            menu.StartAutoPlayTimer(ReadingPace.SecondsFor(title));
            for (
                var held = 0f;
                held <= holdTime && !menu.IsClick && !menu.IsMessageContinuable;
                held += Setting.IsPause ? 0 : Clock.Delta
            )
                yield return null;
            menu.StopAutoPlayTimer();
        }
        yield return card.Off();
    }
}
