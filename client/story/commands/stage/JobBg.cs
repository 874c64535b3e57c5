namespace KITRA.Adv.Commands;

/// <summary>Changes the background only when the story is told for this job.</summary>
public sealed class JobBg : Bg
{
    string jobCode = "";

    public override void SetCommand(Command cmd)
    {
        jobCode = ArgNext(cmd);
        bgId = ArgNext(cmd);
    }

    public override IEnumerator Exec()
    {
        if (Setting.JobCode == jobCode)
            yield return base.Exec();
    }
}
