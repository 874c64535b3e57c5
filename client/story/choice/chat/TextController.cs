/*
 * Fills a chat's reply form with up to four written answers and, once ReplyController.Execute has
 * one accepted, posts it as the player's bubble.
 */
namespace KITRA.Adv.Select.Chat;

/// <summary>Written replies in a chat.</summary>
public sealed class TextController(Manager manager, Main player) : ReplyController(manager, player)
{
    const int MaxReplies = 4;

    protected override void Init(KITRA.Chat.Room.InputForm form, Info selectInfo)
    {
        form.SetTextSelect();
        foreach (var data in selectInfo.Datas.Take(MaxReplies))
            form.AddTextItem(data);
    }

    protected override IEnumerator Post(Commands.ISelect answer, Adv.Data.ChatData.Data? chatData)
    {
        var bubble = main.Create<Commands.SnsText>();
        bubble.name = Message.NameMark;
        bubble.text = answer.Text;
        // Keeps the answer's whole text, not ShownText, which is already cut to one language.
        chatData?.AddMessage(0, bubble.name, bubble.text);
        return bubble.ExecuteText(false, false, false);
    }
}
