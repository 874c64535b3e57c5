namespace KITRA.Adv.Commands;

using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>Leaves the story for a gacha or an event.</summary>
public sealed class GoScene : Base
{
    public enum SceneKind
    {
        Invalid,
        Gacha,
        Event,
    }

    SceneKind kind;
    string code = "";

    public override void SetCommand(Command cmd)
    {
        kind = (SceneKind)ArgNextInt(cmd);
        code = ArgNext(cmd);
    }

    public override IEnumerator Exec()
    {
        if (kind == SceneKind.Gacha)
        {
            yield return LoadingManager.SetScreenCaptureLoading();
            // By id: for a board that has closed, the entry by code would leave the finished story lying below the app.
            var gachaId = KITRA.Data.GachaDataManager.Get(code, false)?.GachaId ?? -1;
            SceneGacha.SceneGacha.PlayGachaScene(gachaId, SceneHome.App.AppSceneManager.LoadOption.RemoveAllScene);
            Leave(SceneId.Invalid);
        }
        else if (kind == SceneKind.Event && Setting.bRevival)
        {
            yield return main.CoverScreen();
            SceneRevaziZivaz.SceneRevaziZivaz.option.openEventTop = true;
            Leave(SceneId.SceneRevaziZivaz);
        }
        // A story that was begun on the event's map returns there anyway.
        else if (kind == SceneKind.Event && !Setting.IsFromQuest && KITRA.Data.EventDataManager.GetByEventCode(code) != null)
        {
            yield return main.CoverScreen();
            yield return SceneQuest.SceneQuest.Option.LoadSceneQuestFromPromo(code);
            if (SceneManager.IsLoading)
                Leave(SceneId.Invalid);
        }
    }

    void Leave(SceneId nextScene)
    {
        Setting.nextScene = nextScene;
        Setting.IsFinishRequest = true;
    }
}
