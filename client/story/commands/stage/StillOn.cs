namespace KITRA.Adv.Commands;

/// <summary>Shows a card's picture over the whole stage.</summary>
public sealed class StillOn : Base
{
    string assetName = "",
        animName = "";
    bool bLoop;

    public override void SetCommand(Command cmd)
    {
        assetName = ArgNext(cmd);
        animName = ArgNextId(cmd);
        bLoop = ArgNextBool(cmd);
    }

    public override IEnumerator Exec()
    {
        yield return main.ViewStillOff();
        if (main.loader is not { } loader)
            yield break;
        if (Setting.currentStillCardCode != "" && Setting.currentStillCardCode != assetName)
            loader.UnloadStill(Setting.currentStillCardCode);
        Setting.currentStillCardCode = assetName;
        // A still that fails to load must not bring the one before back.
        Setting.moveStill?.StillChara?.Load(null);
        Setting.moveStill?.StillBG?.Load(null);
        var (cardCode, imageNo) = AssetLoader.SplitStillName(assetName);
        yield return loader.LoadStill(cardCode, imageNo, Setting.moveStill, Setting.imageStill);
        StillAnim.Play(Setting.moveStill?.StillChara, animName, bLoop);
        yield return main.ViewStillOn();
    }
}
