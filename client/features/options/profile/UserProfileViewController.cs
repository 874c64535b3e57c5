namespace KITRA.Option.User;

using global::System.Collections;
using KITRA.Option.Modal;
using VemraUtil.Scene;
using DialogButton = KITRA.Modal.Button;

/// <summary>The player's notebook: name, birthday, icon and introduction.</summary>
public sealed class UserProfileViewController : ViewBase
{
    public required Text textUserName,
        textUserId,
        textBirthday;
    public required DialogButton buttonNameEdit,
        buttonIcon,
        buttonBalance;
    public required FramedIcon icon;
    public required Node goVipMark;
    public required UserIntroduction userIntroduction;
    OptionRoot? optionRoot;
    bool bIconChange;

    public override string ViewTitleLocalizeLabel => "OPTION_PROFILE_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        this.optionRoot = optionRoot;
        UseSlide(toIcons: false);
        var user = UserManager.GetCurrentUser();
        textUserName.Value = user?.name ?? "";
        textUserId.Value = VemraUtil.Pf.ZorPlugin.AuthCode;
        textBirthday.Value = user is { birth_day_month: > 0 }
            ? LocalizeManager.Format($"BIRTHDAY_{user.birth_day_month}", user.birth_day_date)
            : "";
        goVipMark.Active = user is { is_vip: not 0 };
        buttonNameEdit.SetButtonListener(() => optionRoot.OpenNameEdit(name => textUserName.Value = name), false);
        buttonIcon.SetButtonListener(() => OpenIconChange(false, true), false);
        buttonBalance.SetButtonListener(OptionRoot.OpenRurerEdev, false);
        buttonBalance.Node.Active = ModalHelp.IsDisplay(ModalHelp.ButtonKind.CheckItem);
        userIntroduction.UpdateText(user?.introduction ?? "");
        userIntroduction.OnEdit = OnEditIntroduction;
    }

    public override IEnumerator In(bool bImmediate)
    {
        if (UserManager.GetCurrentUser() is { } user)
        {
            icon.SetIcon(user.set_icon_collection_id);
            icon.SetFrame(user.set_frame_collection_id);
        }
        yield return base.In(bImmediate);
        UseSlide(toIcons: false);
    }

    public override IEnumerator Out()
    {
        UseSlide(bIconChange);
        bIconChange = false;
        return base.Out();
    }

    /// <param name="bPrepare">The app is still loading: no overlay, no slide.</param>
    public Routine OpenIconChange(bool bPrepare, bool bNeedApi)
    {
        bIconChange = true;
        return SceneManager.StartCoroutineByInstance(Open());

        IEnumerator Open()
        {
            if (bNeedApi)
                yield return IconApi.Fetch(showsOverlay: !bPrepare);
            if (optionRoot.Exists())
                optionRoot.PushView(ViewKind.UserIcon, bPrepare);
        }
    }

    void OnEditIntroduction() => optionRoot?.OpenIntroductionEdit(text => userIntroduction.UpdateText(text));

    void UseSlide(bool toIcons) =>
        anmInOut.SetAnimationName(toIcons ? "Win_Slide01_In" : "Win_Slide02_In", toIcons ? "Win_Slide01_Out" : "Win_Slide02_Out");
}
