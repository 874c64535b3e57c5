namespace KITRA.Adv.Commands;

/// <summary>Marks every bubble as read.</summary>
public sealed class SnsReaded : Base
{
    public override IEnumerator Exec()
    {
        main.CurrentSnsTalkVC?.SetReadedAll();
        yield break;
    }
}
