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

    public override string ViewTitleLocalizeLabel => "OPTION_NOTIFICATION_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        var saved = SaveData.Instance.userData;
        itemNews.Init("OPTION_NOTIF_NEWS_TITLE", "OPTION_NOTIF_NEWS_DETAIL", saved.IsNotificationNews);
        itemAp.Init("OPTION_NOTIF_AP_TITLE", "OPTION_NOTIF_AP_DETAIL", saved.IsNotificationApRecv);
        itemJob.Init("OPTION_NOTIF_JOB_TITLE", "OPTION_NOTIF_JOB_DETAIL", saved.IsNotificationJobFinished);
        itemPhone.Init("OPTION_NOTIF_PHONE_TITLE", "OPTION_NOTIF_PHONE_DETAIL", saved.IsNotificationPhoneChat);
        buttonOk.SeId = SeId.DecideSmall;
        buttonOk.Init(LocalizeManager.Get("OPTION_NOTIF_BUTTON"), () => StartRoutine(Decide(optionRoot.cat)));
    }

    IEnumerator Decide(DeskCat? cat)
    {
        cat?.PullLever();
        var saved = SaveData.Instance.userData;
        var isNewsChanged = saved.IsNotificationNews != itemNews.IsOn;
        saved.IsNotificationNews = itemNews.IsOn;
        saved.IsNotificationApRecv = itemAp.IsOn;
        saved.IsNotificationJobFinished = itemJob.IsOn;
        saved.IsNotificationPhoneChat = itemPhone.IsOn;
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

    public void Init(string titleLocalizeLabel, string guideLocalizeLabel, bool bOn)
    {
        Row.SetText(LocalizeManager.Get(titleLocalizeLabel), LocalizeManager.Get(guideLocalizeLabel));
        Row.SetTextOnOff(LocalizeManager.Get("OPTION_NOTIF_ON"), LocalizeManager.Get("OPTION_NOTIF_OFF"));
        Row.SetToggle(bOn);
    }
}
