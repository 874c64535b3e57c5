namespace KITRA.Adv.Commands;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Tutorial;
using VemraUtil.Scene;

/// <summary>Ends a chat; in the story scene the room closes when the player goes back, or by itself while "Auto" is on.</summary>
public sealed class SnsEnd : Base
{
    public override IEnumerator Exec()
    {
        if (Setting.snsRoomObj is not { } room)
            yield break;
        Setting.IsChatEnd = true;
        if (main.CurrentSnsTalkVC is { } talk)
        {
            talk.SetReadedAll();
            yield return talk.AddSeparator(talk.CurrentId + 1, false, false);
        }
        if (Manager.IsSceneAdv)
        {
            menu?.StartAutoPlayTimer();
            yield return room.WaitBack(() => menu is { IsMessageContinuable: true });
            menu?.StopAutoPlayTimer();
            menu?.SetColliderEnable(true);
            yield return room.Close();
            menu?.SetAdvMode();
            main.CurrentSnsTalkVC = null;
        }
        else if (TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.InChat))
            yield return ReturnToPrologue();
    }

    IEnumerator ReturnToPrologue()
    {
        Lesson.Light(Setting.transChatHisotyBoxButton);
        yield return Lesson.Say(Tutorial.Message.Position.Top, "TUTORIAL_MESSAGE_CHAT_7");
        yield return LoadingManager.SetScreenCaptureLoading();
        TutorialManager.RemoveAll();
        TutorialManager.SetTutorialStep(TutorialType.Prologue, TutorialStep.Adv1_3, false);
        var post = new ScenarioEndRequest
        {
            tutorial_type = (int)TutorialType.Prologue,
            tutorial_step = (int)TutorialStep.Adv1_3,
        };
        if (Setting.chatData is { } chat)
        {
            post.last_message = chat.GetLastMessage();
            post.scenario_value = [ScenarioValueFactory.ScenarioEndChatData(chat)];
            post.progress = chat.executeCommandId;
            post.select = [.. chat.selectedId.Select(id => new ScenarioEndRequest.Select { select_id = id })];
        }
        yield return Manager.ScenarioEndApi(main.scenarioCode, post);
        SceneManager.Load(SceneId.ScenePrologue, false, true);
        // The scene change ends the play; this row must not outlive it.
        yield return Engine.Wait.While(() => SceneManager.IsLoading);
    }
}
