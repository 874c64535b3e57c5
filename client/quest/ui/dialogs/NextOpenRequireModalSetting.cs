namespace KITRA.SceneQuest.UI;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>Opens, hides and closes the dialogs that tell why a lantern or chapter is closed.</summary>
public sealed class NextOpenRequireModalSetting : BehaviourSingleton<NextOpenRequireModalSetting>
{
    public string nextOpenRequireModalprefab = "";
    public string questNextOpenModalprefab = "";
    public string nextOpenHelpModalPrefab = "";

    NextOpenRequireModalUI? nextOpenRequireModalUI;
    NextOpenTipsModalUI? nextOpenHelpModalUI;

    public static void CreateNextOpenRequireModal(string requireText, bool isNeedStar = false, int haveStar = 0, int needStar = 0)
    {
        var setting = Instance;
        var dialog = Templates.Load<NextOpenRequireModalUI>(setting.nextOpenRequireModalprefab, setting.Node);
        setting.nextOpenRequireModalUI = dialog;
        dialog?.Initialize(() => setting.StartRoutine(dialog.Close()), requireText, isNeedStar, haveStar, needStar);
    }

    /// <summary>The tips are asked for anew, as the player may have followed one since the map was opened.</summary>
    public static IEnumerator CreateNextOpenTipsModal()
    {
        yield return new QuestGetChapter().SendCovered();
        var setting = Instance;
        setting.nextOpenHelpModalUI = Templates.Load<NextOpenTipsModalUI>(setting.nextOpenHelpModalPrefab, setting.Node);
        setting.nextOpenHelpModalUI?.Init(ResponseCache.QuestGetChapter?.tips.list);
    }

    /// <summary>Ends when the notice has closed.</summary>
    public static IEnumerator CreateQuestNextOpenModal()
    {
        if (Templates.Load<ModalQuestNextOpen>(Instance.questNextOpenModalprefab, Instance.Node) is { } notice)
            yield return notice.Open();
    }

    public static IEnumerator CloseAllModal(Action? onFinish)
    {
        var setting = Instance;
        if (setting.nextOpenRequireModalUI.Exists())
            yield return setting.nextOpenRequireModalUI.Close();
        if (setting.nextOpenHelpModalUI.Exists())
            yield return setting.nextOpenHelpModalUI.CloseModal();
        onFinish?.Invoke();
    }

    public static void SetActiveAllModal(bool active)
    {
        SetActive(Instance.nextOpenRequireModalUI, active);
        SetActive(Instance.nextOpenHelpModalUI, active);
    }
}
