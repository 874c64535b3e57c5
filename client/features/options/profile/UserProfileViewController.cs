using Engine;
using KITRA.Common;
using KITRA.Data;
using KITRA.Localize;
using DialogButton = KITRA.Modal.Button;

namespace KITRA.Option.User;

/// <summary>The player's name, birthday, icon and introduction.</summary>
public sealed class UserProfileViewController : ViewBase
{
    public Text? textUserName,
        textUserId,
        textBirthday,
        textIntroduction;
    public DialogButton? buttonNameEdit,
        buttonIntroductionEdit;
    public RawPicture? imageIconL,
        imageFrameL;
    public Node? goIconLDefault,
        goVipMark;

    public override string ViewTitleLocalizeLabel => "OPTION_PROFILE_TITLE";

    public override void Init(OptionRoot optionRoot)
    {
        if (UserManager.GetCurrentUser() is not { } user)
            return;
        SetText(textUserName, user.name);
        SetText(textIntroduction, user.introduction);
        SetText(textUserId, VemraUtil.Pf.ZorPlugin.AuthCode);
        SetText(
            textBirthday,
            user.birth_day_month == 0
                ? ""
                : string.Format(LocalizeManager.Get($"BIRTHDAY_{user.birth_day_month}"), user.birth_day_date)
        );
        SetActive(goVipMark, user.is_vip != 0);
        UserIconLoader.Load(UserIconLoader.IconType.Large, user.set_icon_collection_id, imageIconL, goIconLDefault);
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Large, user.set_frame_collection_id, imageFrameL, null);
        buttonNameEdit?.SetButtonListener(() => optionRoot.OpenNameEdit(name => SetText(textUserName, name)), false);
        buttonIntroductionEdit?.SetButtonListener(
            () => optionRoot.OpenIntroductionEdit(text => SetText(textIntroduction, text)),
            false
        );
    }
}
