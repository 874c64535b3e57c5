namespace KITRA.Adv.Commands;

/// <summary>Plays another script on the same stage.</summary>
public sealed class ExecScript : Base
{
    string scenarioCode = "";

    public override void SetCommand(Command cmd) => scenarioCode = ArgNext(cmd);

    public override IEnumerator Exec() => main.PlaySubscript(scenarioCode);
}
