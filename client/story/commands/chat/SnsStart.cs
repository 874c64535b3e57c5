namespace KITRA.Adv.Commands;

using KITRA.Adv.Data;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Tutorial;

/// <summary>Opens a chat room.</summary>
public sealed class SnsStart : Base
{
    public override void SetCommand(Command cmd)
    {
        var sns = chapterData.sns;
        var title = MessageUtility.SplitByLanguage(ArgNext(cmd));
        sns.scenarioCode = main.script?.Name ?? "";
        sns.headerName = ResponseCache.MetaGetData?.GetSnsRoomByScenarioCode(main.scenarioCode)?.title ?? title;
        sns.rightCharaId = ArgNextInt(cmd);
        sns.bgImage = ArgNextId(cmd);
        sns.SetUsersFromScript(main.script);
        Setting.chatData = new() { snsData = sns };
    }

    public override IEnumerator Exec()
    {
        Setting.snsRoomObj ??= BehaviourBase
            .Instantiate(Setting.snsRoomPrefab, Setting.transDirectionRoot)
            ?.Get<Chat.Room.Room>();
        menu?.SetSnsMode();
        BehaviourBase.SetActive(menu, true);
        if (Setting.snsRoomObj is not { talkVC: { } talk } room)
            yield break;
        if (Manager.IsSceneAdv)
            menu?.SetColliderEnable(false);
        room.Init(chapterData.sns, !Manager.IsSceneAdv);
        main.CurrentSnsTalkVC = talk;
        talk.Main = main;
        PauseUnderOverlays(room, talk);

        LoadingManager.SetSimpleLoading(true);
        yield return talk.Restore();
        if (!Setting.IsRestoreScene)
            LoadingManager.SetSimpleLoading(false);
        using (new Hold(Off.Taps))
            yield return room.Open();
        if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.InChat))
            menu?.autoButtonSns.Beckon();
    }

    void PauseUnderOverlays(Chat.Room.Room room, Chat.Room.TalkViewController talk)
    {
        talk.WillFullScreen += () =>
        {
            menu?.BeforeShare();
            Setting.IsPause = true;
        };
        talk.DidFullScreen += () =>
        {
            menu?.AfterShare();
            Setting.IsPause = false;
        };
        room.OnShop = Setting.Suspend;
        room.OnReturnAdv = Setting.Resume;
    }
}
