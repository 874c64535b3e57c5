namespace KITRA.Adv.Commands;

/// <summary>Changes how soon a member reads.</summary>
public sealed class SnsReadSpeed : Base
{
    public override void SetCommand(Command cmd) =>
        chapterData.sns.GetUser(ArgNextInt(cmd))?.readSpeed = (SnsReadSpeedType)ArgNextInt(cmd);
}
