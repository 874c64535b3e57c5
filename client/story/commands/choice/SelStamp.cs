namespace KITRA.Adv.Commands;

/// <summary>A stamp as an answer.</summary>
public sealed class SelStamp : SelAnswer
{
    public override void SetCommand(Command cmd)
    {
        base.SetCommand(cmd);
        GeneralImageId = ArgNext(cmd);
    }
}
