namespace KITRA.Phone;

using System.Numerics;
using KITRA.Common;
using KITRA.Common.Header;
using VemraUtil.Animation;
using Shop = KITRA.SceneShop.SceneShop;

/// <summary>The call screen: it rings, shows the spoken lines and hangs up.</summary>
public sealed class PhoneCallViewController : UIBase
{
    const float AutoAnswerSeconds = 2,
        AutoCloseSeconds = 10,
        GlideSeconds = .48f;
    const int LastBackground = 12;
    static readonly Vector2 IgnoreBesideAnswer = new(-120, -256),
        IgnoreAlone = new(0, -256),
        IgnoreInCall = new(-436, -264);

    public required AnimationInOut anmInOut;
    public required RawPicture imageBg,
        imageFace;
    public required UIEventTrigger eventTrigger;
    public required AnimationBase anmTalkStart;
    public required Text textCharaName,
        textState;
    public required Message messagePartner,
        messageMine,
        messageNarration;
    public required Button buttonAnswer,
        buttonIgnore;
    public required Node goIgnoreNormal,
        goIgnoreDisabled,
        goRinging,
        goFaceLoading;
    public required SelectView selectView;
    public required Billing billing;

    Adv.Main? main;
    bool bCallinFinished = true;
    bool bBlockIgnore;
    Hold? quiet;

    /// <summary>The call's story, which may have a place of its own; else the call shows the caller's.</summary>
    public string ScenarioCode { get; set; } = "";
    public Action? OnAnswer { get; set; }

    /// <summary>The call was declined, rang out, or the player hung up.</summary>
    public Action? OnIgnore { get; set; }
    public Action? WillClose { get; set; }
    public bool IsStarted { get; private set; }

    /// <summary>The player has hung up during the call.</summary>
    public bool IsIgnore { get; private set; }

    // An app above hides the screen, and the call goes on when it is shown again.
    protected override void OnEnable()
    {
        quiet = new Hold(Off.Notices);
        if (IsStarted)
            HoldBackKey();
    }

    protected override void OnDisable()
    {
        quiet?.Dispose();
        if (!bCallinFinished)
            SePlayer.StopSE(SeId.PhoneCall);
        if (BackButtonManager.IsExistInstance)
            BackButtonManager.DelItemBackAction(OnBackKey);
    }

    /// <summary>Rings until the call is answered or declined.</summary>
    public IEnumerator StartCalling(PhoneType type, int charaNo, string charaName, bool bBlockIgnore, bool bAutoClose)
    {
        var isIncoming = type == PhoneType.Incoming;
        this.bBlockIgnore = bBlockIgnore;
        main = null;
        IsStarted = true;
        IsIgnore = false;
        bCallinFinished = false;
        Node.Active = true;
        HoldBackKey();
        ShowCaller(charaNo, charaName);
        ShowRinging(isIncoming);
        if (!SePlayer.IsPlaying(SeId.PhoneCall))
            SePlayer.PlaySE(SeId.PhoneCall, true);
        yield return PictureRequest.Arrival(Node);
        yield return anmInOut.In();

        if (!isIncoming)
            yield return WaitAnswer();
        else if (bAutoClose && !bBlockIgnore)
            yield return WaitAutoClose();
        else
            yield return Ring(float.PositiveInfinity);
    }

    /// <summary>The person who is called picks up, unless the player has declined first.</summary>
    IEnumerator WaitAnswer()
    {
        yield return Ring(AutoAnswerSeconds);
        EndRinging(isAnswered: true);
    }

    /// <summary>An incoming call that nobody answers rings out.</summary>
    IEnumerator WaitAutoClose()
    {
        yield return Ring(AutoCloseSeconds);
        EndRinging(isAnswered: false);
    }

    IEnumerator Ring(float seconds)
    {
        for (var time = 0f; !bCallinFinished && time < seconds && this.Exists(); time += Clock.Delta)
            yield return null;
    }

    void ShowCaller(int charaNo, string charaName)
    {
        var number = charaNo is >= 1 and <= LastBackground ? charaNo : 0;
        var ownPlace = $"Phone/bg_{ScenarioCode}";
        var hasOwnPlace = Assets.Has(ownPlace, AssetKind.Sprite);
        imageBg.Texture = Assets.Texture(hasOwnPlace ? ownPlace : $"Phone/bg_phone_{number:D6}");
        textCharaName.Value = charaName;
        if (ResponseCache.GetMasterCharacterFromNo(charaNo) is { } caller)
            PictureRequest.Load(caller.SnsIconPath, imageFace, goFaceLoading);
        else
            PictureRequest.Begin(imageFace, goFaceLoading);
    }

    void ShowRinging(bool isIncoming)
    {
        textState.Value = LocalizeManager.Get(isIncoming ? "PHONE_INCOMING" : "PHONE_CALL");
        HideLines();
        goRinging.Active = true;
        buttonAnswer.Node.Active = isIncoming;
        goIgnoreNormal.Active = !bBlockIgnore;
        goIgnoreDisabled.Active = bBlockIgnore;
        SetButtonInteractable(buttonIgnore, !bBlockIgnore);
        buttonIgnore.Node.AnchoredPosition = isIncoming ? IgnoreBesideAnswer : IgnoreAlone;
        anmTalkStart.Skip("Ringing");
        SetButtonListener(buttonIgnore, HangUp);
        SetButtonListener(
            buttonAnswer,
            () =>
            {
                SePlayer.PlaySE(SeId.Select, false);
                EndRinging(isAnswered: true);
            },
            true
        );
    }

    void EndRinging(bool isAnswered)
    {
        if (bCallinFinished)
            return;
        bCallinFinished = true;
        SePlayer.StopSE(SeId.PhoneCall);
        if (isAnswered)
        {
            SePlayer.PlaySE(SeId.CallAnswered, false);
            goRinging.Active = false;
            buttonAnswer.Node.Active = false;
            anmTalkStart.Play("Talk_Start");
            if (buttonIgnore.Exists())
                Tween.Move(buttonIgnore.Node, IgnoreInCall, GlideSeconds, Curve.Names["out"]);
        }
        (isAnswered ? OnAnswer : OnIgnore)?.Invoke();
    }

    /// <summary>Declines while it rings; while the call plays it asks first. In between it does nothing.</summary>
    void HangUp()
    {
        if (bBlockIgnore)
            return;
        if (!bCallinFinished)
            EndRinging(isAnswered: false);
        else if (main is { PlaySetting: { IsPause: false } play } && !IsIgnore)
            StartRoutine(AskToHangUp(play));
    }

    IEnumerator AskToHangUp(Adv.PlaySetting play)
    {
        var answer = Modal.ModalManager.Ask(
            Modal.Size.S,
            "",
            LocalizeManager.Get("PHONE_HANG_UP_TEXT"),
            LocalizeManager.Get("PHONE_HANG_UP_NO"),
            LocalizeManager.Get("PHONE_HANG_UP_YES")
        );
        play.IsPause = true;
        try
        {
            yield return answer;
        }
        finally
        {
            play.IsPause = false;
        }
        if (!answer.Result<bool>() || main == null)
            yield break;
        IsIgnore = true;
        OnIgnore?.Invoke();
    }

    // The key stays with the screen until it is hidden, so that a second press does not reach what lies below.
    void OnBackKey()
    {
        HoldBackKey();
        HangUp();
    }

    void HoldBackKey()
    {
        BackButtonManager.DelItemBackAction(OnBackKey);
        BackButtonManager.SetBackAction(OnBackKey);
    }

    /// <summary>The call is connected, and this play speaks its lines.</summary>
    public void StartMessage(Adv.Main main)
    {
        this.main = main;
        messagePartner.Init(main);
        messageMine.Init(main);
        messageNarration.Init(main);
        textState.Value = LocalizeManager.Get("PHONE_INCALL");
        billing.SetBuyListener(
            () =>
            {
                main.PlaySetting.IsPause = true;
                Shop.PlayShopScene(ShopType.RurerEdev, Adv.Manager.IsSceneAdv, () => main.PlaySetting.IsPause = false);
            },
            false
        );
    }

    /// <summary>Shows one line until it is done; character 0 is the player.</summary>
    public IEnumerator SetMessage(int charaId, string text, bool bNextSelect, bool bPlayTapSe) =>
        ShowLine(charaId == 0 ? messageMine : messagePartner, text, bNextSelect, bPlayTapSe);

    /// <summary>What is heard or happens, and nobody says.</summary>
    public IEnumerator SetNarration(string text, bool bNextSelect) => ShowLine(messageNarration, text, bNextSelect, true);

    IEnumerator ShowLine(Message? bubble, string text, bool bNextSelect, bool bPlayTapSe)
    {
        foreach (var other in new[] { messagePartner, messageMine, messageNarration })
            if (other != bubble)
                other?.Leave();
        yield return bubble?.StartMessage(text, bNextSelect, bPlayTapSe);
    }

    public IEnumerator Close()
    {
        if (!IsStarted)
            yield break;
        main = null;
        messagePartner.DeleteAdvMessage();
        messageMine.DeleteAdvMessage();
        messageNarration.DeleteAdvMessage();
        SePlayer.PlaySE(SeId.PhoneDisconn, false);
        WillClose?.Invoke();
        IsStarted = false;
        yield return anmInOut.Out();
        HideLines();
        SetActive(Node, false);
    }

    void HideLines()
    {
        messagePartner.Node.Active = false;
        messageMine.Node.Active = false;
        messageNarration.Node.Active = false;
        selectView.Node.Active = false;
    }
}

/// <summary>The answers on the call screen.</summary>
public sealed class SelectView : Adv.Select.Text.View
{
    public required Node billingCurrency;
}
