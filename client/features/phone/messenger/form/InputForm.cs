namespace KITRA.Chat.Room;

using KITRA.Chat.Room.Select;
using VemraUtil.Animation;
using Reply = KITRA.Adv.Select.Data;

/// <summary>The form with the player's replies. A reply is picked, then sent by the button or a second tap.</summary>
public sealed class InputForm : UIBase
{
    public required UIEventTrigger eventTriggerIn;
    public required AnimationInOut anmInOut;
    public required ReplyView viewMessage,
        viewStamp;
    public required Button buttonSend;

    /// <summary>Lit while a reply is picked.</summary>
    public required Node goSendOn;

    /// <summary>Covers the field while no reply is asked for.</summary>
    public required Node goFilter;

    /// <summary>Calls for the lowered form while a reply is asked for.</summary>
    public required Node animOn;

    ReplyView? current;

    public Action<Reply>? OnSelect { get; set; }
    public bool IsIn { get; private set; }
    public Node? FirstReply => current?.First;

    protected override void OnCreate() => SetButtonListener(buttonSend, OnSend);

    /// <summary>Empties the form and lowers it at once.</summary>
    public void Init()
    {
        EndSelect();
        Empty();
        anmInOut.Stop();
        anmInOut.Out(bImmediate: true);
        IsIn = false;
    }

    public void SetTextSelect() => Show(viewMessage);

    public void SetStampSelect() => Show(viewStamp);

    public ReplyItem? AddTextItem(Reply selectData) => viewMessage.AddItem(selectData);

    public ReplyItem? AddStampItem(Reply selectData) => viewStamp.AddItem(selectData);

    void Show(ReplyView? view)
    {
        current?.RemoveAll();
        current = view;
        viewMessage.Node.Active = view == viewMessage;
        viewStamp.Node.Active = view == viewStamp;
        view?.Init(OnSend, () => DidChangeSelect(true));
        DidChangeSelect(false);
    }

    /// <param name="inAction">Raises the form again after the player has lowered it.</param>
    public void StartSelect(Action inAction)
    {
        goFilter.Active = false;
        SetEventTriggerOnClick(eventTriggerIn, () =>
        {
            if (!IsIn)
                inAction();
        });
    }

    /// <summary>Takes no more replies. They go down with the form, which is emptied afterwards.</summary>
    public void EndSelect()
    {
        OnSelect = null;
        SetEventTriggerOnClick(eventTriggerIn, null);
        current?.EmptyField();
        goFilter.Active = true;
        animOn.Active = false;
        DidChangeSelect(false);
    }

    public void Empty() => Show(null);

    public IEnumerator In()
    {
        IsIn = true;
        animOn.Active = false;
        if (current is { IsOneRow: true })
            anmInOut.SetAnimationName("Row_In", "Row_Out");
        else
            anmInOut.SetAnimationName("Form_In", "Form_Out");
        yield return anmInOut.In();
    }

    public IEnumerator Out(bool bImmediate)
    {
        IsIn = false;
        animOn.Active = OnSelect != null;
        yield return anmInOut.Out(bImmediate: bImmediate);
    }

    /// <summary>Lowers a raised form with its replies, while its room leaves; the list's wallpaper comes down with it.</summary>
    public Operation? Sink() => IsIn ? anmInOut.Out() : null;

    /// <summary>Switches the send button's light, and tells whether it was on.</summary>
    public bool SendOnEffect(bool enable)
    {
        var wasOn = goSendOn is { Active: true };
        goSendOn.Active = enable;
        return wasOn;
    }

    void DidChangeSelect(bool bSelect)
    {
        goSendOn.Active = bSelect;
        SetButtonInteractable(buttonSend, bSelect);
    }

    void OnSend()
    {
        if (
            anmInOut is { IsPlaying: true }
            || goSendOn is not { Active: true }
            || current?.CurrentSelectItem?.Data is not { } reply
        )
            return;
        SePlayer.PlaySE(SeId.MessageSent, false);
        OnSelect?.Invoke(reply);
    }
}
