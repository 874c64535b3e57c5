namespace KITRA.Adv.Select;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>Collects a block of answers, shows it where the story plays, and takes the player's pick.</summary>
public sealed class Manager(PlaySetting playSetting)
{
    public ScriptData? currentScript;

    readonly Info currentSelect = new();
    readonly MenuManager? menuManager = playSetting.menuManager;
    bool bCurrentAdvSelect,
        isTaking;
    Main? main;

    /// <summary>The server's ids of the answers taken in this play.</summary>
    public List<int> SelectedId { get; } = [];
    public bool IsAllSelected => currentSelect.IsAllSelected;

    public void InitSelect(Info.SelectType selectType, int choiceNumber, bool bNeedAll, bool bTutorialSkip)
    {
        currentSelect.Clear();
        currentSelect.Type = selectType;
        currentSelect.ChoiceNumber = choiceNumber;
        currentSelect.IsNeedAll = bNeedAll;
        currentSelect.IsTutorialSkip = bTutorialSkip;
    }

    public void AddCurrentSelect(Commands.ISelect cmd) => currentSelect.AddSelectData(cmd, this);

    public void AddSelectCondition(string name, int num, bool bAd) => currentSelect.AddCondition(name, num, bAd);

    public bool IsSelect(string checkPoint) => RecordOf(checkPoint) is { is_select: not 0 };

    public bool IsPaid(string checkPoint) => RecordOf(checkPoint) is { is_paid: not 0 };

    Network.Response.ScenarioSave.List.Select? RecordOf(string checkPoint) =>
        main == null ? null : ScenarioSaveDataManager.GetSelect(main.scenarioCode, checkPoint);

    /// <summary>Shows the block until it is answered or the play aborts. Without a view it ends unanswered.</summary>
    public IEnumerator ExecuteSelect(Main main)
    {
        this.main = main;
        bCurrentAdvSelect = false;
        var isText = currentSelect.Type == Info.SelectType.Text;
        try
        {
            if (main.CurrentSnsTalkVC is { } talk && (isText || currentSelect.Type == Info.SelectType.Stamp))
            {
                yield return Wait.While(() => talk.IsWaitSelect() && !main.IsCommandAbort);
                Chat.ReplyController replies = isText
                    ? new Chat.TextController(this, main)
                    : new Chat.StampController(this, main);
                yield return replies.Execute(currentSelect);
            }
            else if (isText && main.CurrentPhoneVC is { } call)
                yield return new Phone.TextController(this, main, call.selectView).Execute(currentSelect);
            else if (isText && menuManager?.TextSelectView is { } view)
            {
                bCurrentAdvSelect = true;
                if (currentSelect.IsPurchaseNotSelected)
                    menuManager.EnableHaveMoney();
                var people = playSetting.charaManager?.Present ?? [];
                // Nobody holds out a hand while waiting for an answer, which would cover it.
                foreach (var person in people)
                    person.DrawInHands();
                view.KeepClearOf(people);
                main.LiftItems(view.HeightOf(currentSelect.Datas.Count));
                yield return new Text.Controller(this, main, view).Execute(currentSelect);
            }
            // Without a view nobody can answer, so do not repeat a block that needs every answer.
            else
                currentSelect.IsNeedAll = false;
        }
        finally
        {
            menuManager?.DisableHaveMoney();
        }
    }

    /// <summary>Takes an answer. Its outcome is false if it could not be paid for, or came while another is being taken; the block then stays on offer.</summary>
    public IEnumerator OnSelect(Data? data)
    {
        yield return Outcome.False;
        if (data == null || isTaking)
            yield break;
        isTaking = true;
        try
        {
            var take = Take(data);
            yield return take;
            yield return take.Result<bool>() ? Outcome.True : Outcome.False;
        }
        finally
        {
            isTaking = false;
        }
    }

    IEnumerator Take(Data data)
    {
        yield return Outcome.False;
        var mustPay = data.IsPurchase && !data.IsPaid;
        if (mustPay && ItemDataManager.RurerEdevTotalCount < data.PurchaseCost)
        {
            var isCancelled = false;
            yield return Shop.ShopShortageController.ShortageProc(
                data.PurchaseCost - ItemDataManager.RurerEdevTotalCount,
                ItemType.RurerEdev,
                null,
                () => isCancelled = true,
                null,
                false,
                null
            );
            if (isCancelled || ItemDataManager.RurerEdevTotalCount < data.PurchaseCost)
                yield break;
        }
        if (RecordOf(data.cmd.CheckPoint) is { } record)
        {
            // A free answer counts even if it is refused: the story's end reports it once more.
            var call = new ScenarioSelect
            {
                post_data = { select_id = record.id },
                HandledStatuses = mustPay ? [] : [AppStatus.Ignore],
            };
            yield return call.SendCovered();
            if (mustPay && call.Status != Status.Success)
                yield break;
            Remember(record.id);
        }
        // The player may have hung up meanwhile, which has moved the script on.
        if (main is { IsCommandAbort: true })
            yield break;
        currentSelect.AddSelected(data);
        JumpToBranch(data);
        if (currentSelect.Type == Info.SelectType.Text)
            menuManager?.AddLog(Menu.LogType.AdvSelect, "", data.ShownText, bCurrentAdvSelect);
        yield return Outcome.True;
    }

    void Remember(int selectId)
    {
        if (!SelectedId.Contains(selectId))
            SelectedId.Add(selectId);
        if (playSetting is { IsChat: true, chatData.selectedId: var inChat } && !inChat.Contains(selectId))
            inChat.Add(selectId);
    }

    void JumpToBranch(Data data) => main?.script?.JumpByLabel(data.cmd.Label, "sel_label", 0);

    /// <summary>Writes the block's first answer into a chat's record without showing it or telling the server.</summary>
    public IEnumerator ExecuteSelectForChatLog(Main main, Adv.Data.ChatData.Data chatData)
    {
        if (currentSelect.Datas is not [var first, ..])
            yield break;
        this.main = main;
        if (currentSelect.Type == Info.SelectType.Stamp)
            chatData.AddStamp(0, Message.NameMark, first.cmd.GeneralImageId);
        else
            chatData.AddMessage(0, Message.NameMark, first.cmd.Text);
        JumpToBranch(first);
        // A reopened chat goes on after the branch's label.
        chatData.executeCommandId = main.script?.CurrentCommand?.id ?? 0;
    }
}
