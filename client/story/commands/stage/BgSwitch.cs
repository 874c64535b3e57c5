namespace KITRA.Adv.Commands;

/// <summary>Changes the background behind the curtain.</summary>
public sealed class BgSwitch : Bg
{
    float staysClosed;

    public override void SetCommand(Command cmd)
    {
        bgId = ArgNext(cmd);
        staysClosed = ArgNextFloat(cmd);
        chapterData.currentBgId = bgId;
    }

    public override IEnumerator Exec()
    {
        if (characterManager != null)
            yield return characterManager.OffAll(true);
        var cover = SwitchCover.Create(Setting.bgSwitchPrefab, Setting.bgManager?.Node);
        if (cover != null)
            yield return cover.WaitClosed();
        yield return base.Exec();
        if (staysClosed > 0)
            yield return main.WaitForSeconds(staysClosed);
        if (cover != null)
            yield return cover.Open();
    }
}
