namespace KITRA.Adv.Commands;

/// <summary>Takes the still away, and unloads it unless a later row shows it again.</summary>
public sealed class StillOff : Base
{
    bool IsUseStillLater =>
        main.script?.commands.Skip(main.script.Progress + 1)
            .Any(row => row.commandName == "still_on" && row.Arg(0) == Setting.currentStillCardCode) == true;

    public override IEnumerator Exec()
    {
        yield return main.ViewStillOff();
        if (IsUseStillLater)
            yield break;
        main.loader?.UnloadStill(Setting.currentStillCardCode);
        Setting.currentStillCardCode = "";
    }
}
