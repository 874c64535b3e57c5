/*
 * Fills a chat's reply form with stamps and posts the one taken as the player's bubble.
 * ReplyController.Execute drives it: Init, then AfterFormHasRisen, then Post once an answer is
 * accepted.
 */
namespace KITRA.Adv.Select.Chat;

using KITRA.Tutorial;

/// <summary>Stamps as replies in a chat.</summary>
public sealed class StampController(Manager manager, Main player) : ReplyController(manager, player)
{
    const int MaxReplies = 5;

    protected override void Init(KITRA.Chat.Room.InputForm form, Info selectInfo)
    {
        form.SetStampSelect();
        foreach (var data in selectInfo.Datas.Take(MaxReplies))
            form.AddStampItem(data);
    }

    protected override IEnumerator AfterFormHasRisen()
    {
        // Outside this tutorial step the hook ends at once, and Execute goes straight on to
        // waiting for an answer.
        if (!TutorialManager.IsTutorial(TutorialType.Prologue, TutorialStep.InChat))
            yield break;
        Lesson.Light(main.CurrentSnsTalkVC?.inputForm.FirstReply?.Parent);
        yield return Lesson.Ask(Tutorial.Message.Position.TopRight, "TUTORIAL_MESSAGE_CHAT_5");
        TutorialManager.RemoveAll();
    }

    /// <summary>
    /// Not an iterator itself, so the record is written at the call, before the returned routine
    /// shows the bubble.
    /// </summary>
    protected override IEnumerator Post(Commands.ISelect answer, Adv.Data.ChatData.Data? chatData)
    {
        var bubble = main.Create<Commands.SnsStamp>();
        bubble.name = Adv.Message.NameMark;
        bubble.image = answer.GeneralImageId;
        chatData?.AddStamp(0, bubble.name, bubble.image);
        return bubble.ExecuteStamp(false, false, false);
    }
}
