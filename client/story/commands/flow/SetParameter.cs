namespace KITRA.Adv.Commands;

/// <summary>Gives a story parameter a value.</summary>
public sealed class SetParameter : Base
{
    public override void SetCommand(Command cmd)
    {
        if (Main.ParameterCode(ArgNext(cmd)) is { } code && ToInt(ArgNext(cmd)) is { } value)
            chapterData.parameter.Set(code, value, 0);
    }
}
