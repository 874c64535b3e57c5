namespace KITRA.Adv.Commands;

/// <summary>Waits so many seconds.</summary>
public sealed class Wait : Base
{
    float time;

    public override void SetCommand(Command cmd) => time = ArgNextFloat(cmd);

    public override IEnumerator Exec() => main.WaitForSeconds(time);
}
