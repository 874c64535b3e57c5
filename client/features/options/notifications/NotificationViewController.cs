namespace KITRA.Option.Notification;

using global::System.Collections;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using TextButton = UI.TextButton;

/// <summary>The notifications the player wants. Only the news switch is known to the server.</summary>
public sealed class NotificationViewController : ViewBase
{
    public required NotificationItem itemNews,
        itemAp,
        itemJob,
        itemPhone;
    public required TextButton buttonOk;

    static UserData Saved => SaveData.Instance.userData;

    protected override bool IsChanged =>
        (itemNews.IsOn, itemAp.IsOn, itemJob.IsOn, itemPhone.IsOn)
        != (Saved.IsNotificationNews, Saved.IsNotificationApRecv, Saved.IsNotificationJobFinished, Saved.IsNotificationPhoneChat);

    public override string ViewTitleLocalizeLabel => "OPTION_NOTIFICATION_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        itemNews.Init("OPTION_NOTIF_NEWS_TITLE", "OPTION_NOTIF_NEWS_DETAIL", Saved.IsNotificationNews);
        itemAp.Init("OPTION_NOTIF_AP_TITLE", "OPTION_NOTIF_AP_DETAIL", Saved.IsNotificationApRecv);
        itemJob.Init("OPTION_NOTIF_JOB_TITLE", "OPTION_NOTIF_JOB_DETAIL", Saved.IsNotificationJobFinished);
        itemPhone.Init("OPTION_NOTIF_PHONE_TITLE", "OPTION_NOTIF_PHONE_DETAIL", Saved.IsNotificationPhoneChat);
        foreach (var item in (NotificationItem[])[itemNews, itemAp, itemJob, itemPhone])
            item.DidChange = () => buttonOk.IsEnable = IsChanged;
        buttonOk.SeId = SeId.DecideSmall;
        buttonOk.Init(LocalizeManager.Get("OPTION_NOTIF_BUTTON"), () => StartRoutine(Decide(optionRoot.cat)));
        buttonOk.IsEnable = false;
    }

    IEnumerator Decide(DeskCat? cat)
    {
        buttonOk.IsEnable = false;
        cat?.PullLever();
        var isNewsChanged = Saved.IsNotificationNews != itemNews.IsOn;
        Saved.IsNotificationNews = itemNews.IsOn;
        Saved.IsNotificationApRecv = itemAp.IsOn;
        Saved.IsNotificationJobFinished = itemJob.IsOn;
        Saved.IsNotificationPhoneChat = itemPhone.IsOn;
        SaveData.Instance.Save();
        if (isNewsChanged)
        {
            yield return new UserSetConfig
            {
                post_data = { config = [new() { id = (int)ConfigTypeId.PushFlag, value = itemNews.IsOn ? 1 : 0 }] },
            }.SendCovered();
        }
        OnReturn?.Invoke();
    }
}

/// <summary>The switch of one kind of notification.</summary>
public sealed class NotificationItem : UIBase
{
    Option.System.CommonToggle Row => Node.Get<Option.System.CommonToggle>()!;

    public bool IsOn => Row.toggle is { Value: true };

    /// <summary>Runs after each tap on the switch.</summary>
    public Action? DidChange
    {
        set => Row.OnToggleChange = _ => value?.Invoke();
    }

    public void Init(string titleLocalizeLabel, string guideLocalizeLabel, bool bOn)
    {
        Row.SetText(LocalizeManager.Get(titleLocalizeLabel), LocalizeManager.Get(guideLocalizeLabel));
        Row.SetTextOnOff(LocalizeManager.Get("OPTION_NOTIF_ON"), LocalizeManager.Get("OPTION_NOTIF_OFF"));
        Row.SetToggle(bOn);
    }
}
