namespace KITRA.SceneChat.Sequence;

using KITRA.Chat.Top;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.Phone;
using KITRA.Util.Sequence;
using VemraUtil.Scene;

/// <summary>The list of rooms.</summary>
public sealed class SequenceRoomList : SequenceBase<SceneChat>
{
    /// <summary>From so many unread chats on, a tap on "Mark all read" is asked about.</summary>
    const int ManyUnread = 10;

    public override IEnumerator Execute()
    {
        scene.topObj.OnPlayAdv = Pick;
        scene.header.ShowUnread();
        if (SceneChat.IsGuided)
            yield break;
        var header = scene.header;
        header.OnPrevApp = scene.SetReturnPrevApp;
        header.OnHome = scene.SetReturnHome;
        header.OnBondsList = () => BondsListToggle.ViewBondsList(scene.topObj.BondsList, header.BondsListButton);
        header.OnAllRead = OnAllRead;
        SetTouchEnable(true);
    }

    void Pick(ItemViewController room)
    {
        if (SceneChat.IsGuided && !(scene.IsTutorialSelectable && room.ScenarioCode == SceneChat.TutorialChat))
            return;
        scene.IsSelectChat = true;
        NextSeq((int)Sequence.Talk, new OptionTalk { scenarioCode = room.ScenarioCode, topItemVC = room });
    }

    void OnAllRead()
    {
        ScenarioSkipRequest.Scenario[] unread =
        [
            .. ChatDataManager
                .Unread.Select(chat => ResponseCache.MetaGetData?.GetChat(chat.id))
                .OfType<MasterChat.List>()
                .Select(chat => new ScenarioSkipRequest.Scenario { scenario_id = chat.scenario_id }),
        ];
        void Mark() => SceneManager.StartCoroutineByInstance(MarkRead(unread));
        if (unread.Length >= ManyUnread)
            ModalManager.Open2ButtonM(
                "",
                LocalizeManager.Format("CHAT_ALL_READ_ASK", unread.Length),
                LocalizeManager.Get("CHAT_ALL_READ_CANCEL"),
                null,
                LocalizeManager.Get("CHAT_ALL_READ"),
                Mark
            );
        else if (unread.Length > 0)
            Mark();
    }

    IEnumerator MarkRead(ScenarioSkipRequest.Scenario[] unread)
    {
        var call = new ScenarioSkip { post_data = { scenario = unread } };
        yield return call.SendCovered();
        if (call.Status != Status.Success || !scene.Exists())
            yield break;
        SePlayer.PlaySE(SeId.AllRead, false);
        scene.topObj.ShowAllRead();
        scene.header.ShowUnread();
    }

    public override void Exit()
    {
        SetTouchEnable(false);
        scene.topObj.OnPlayAdv = null;
        scene.header.OnPrevApp = null;
        scene.header.OnHome = null;
        scene.header.OnBondsList = null;
        scene.header.OnAllRead = null;
    }
}
