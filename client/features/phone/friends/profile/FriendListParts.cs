namespace KITRA.Phone.FriendList;

using KITRA.Common;
using KITRA.Network.Response;
using Utility = KITRA.Friend.Utility;

/// <summary>One player as friends see them: icon, level, name, introduction, strength and last login.</summary>
public sealed class FriendListParts : UIBase
{
    public required Button buttonIcon;
    public required RawPicture imageIconUser,
        imageFrame;
    public required Node imageIconUserDefault,
        goEffect;
    public required Text textPlayerLv,
        textPlayerName,
        textIntroduction,
        textPower,
        textLastLogin;

    /// <summary>The player's own row of the last friend list; its icon leads nowhere.</summary>
    public void InitMe()
    {
        Init(ResponseCache.UserGetFriendList?.GetMe(), null);
        textLastLogin.Value = "";
    }

    public void Init(Friend.List? friendData, TargetAccess? targetAccess)
    {
        Reset();
        if (friendData is not { } user)
            return;
        textPlayerLv.Value = LocalizeManager.Format("FRIEND_LIST_ITEM_PLAYER_LV", user.level);
        Utility.ShowUserText(textPlayerName, user.name);
        Utility.ShowUserText(textIntroduction, user.introduction);
        Utility.ShowUserText(textPower, LocalizeManager.Format("FRIEND_LIST_ITEM_TOTALSTRENGTH", user.total_strenght));
        if (Utility.TryToLocalizeLastLoginTime(user.last_login, out var lastLogin))
            textLastLogin.Value = lastLogin;
        LoadUserIcon(user.set_icon_collection_id);
        LoadFrame(user.frame_id);

        if (targetAccess is not { target.Length: > 0 } || !targetAccess.Exist(user.set_icon_collection_id))
            return;
        SetButtonInteractable(buttonIcon, true);
        SetButtonListener(buttonIcon, () => OnClick_UserIcon(user.set_icon_collection_id, targetAccess));
    }

    static void OnClick_UserIcon(int collectionId, TargetAccess targetAccess)
    {
        SePlayer.PlaySE(SeId.Select, false);
        Utility.OpenHowToGetReward(collectionId, targetAccess);
    }

    void LoadUserIcon(int collectionId) => Utility.LoadUserIconSmallTexture(collectionId, imageIconUser, imageIconUserDefault);

    void LoadFrame(int collectionId)
    {
        if (collectionId <= 0)
            return;
        var request = PictureRequest.Begin(imageFrame);
        UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Small, collectionId, texture =>
        {
            if (request.Show(texture))
                goEffect.Active = ResponseCache.MetaGetData?.GetFrame(collectionId) is { IsEffect: true };
        });
    }

    public void Reset()
    {
        PictureRequest.Begin(imageIconUser, imageIconUserDefault);
        PictureRequest.Begin(imageFrame);
        goEffect.Active = false;
        SetButtonInteractable(buttonIcon, false);
        foreach (var label in (ReadOnlySpan<Text?>)[textPlayerLv, textPlayerName, textIntroduction, textPower, textLastLogin])
            SetText(label, "");
    }
}

/// <summary>A place in the friend list: a medal for the first three, else a number.</summary>
public sealed class FriendListRank : UIBase
{
    public required Picture imageFriendRank;
    public required Text textFriendRank;
    public Sprite?[] rankTextures = [];

    public void SetRank(int rank)
    {
        var medal = rankTextures.ElementAtOrDefault(rank - 1);
        imageFriendRank.Sprite = medal;
        imageFriendRank.Node.Active = medal != null;
        textFriendRank.Value = medal == null ? $"{rank}" : "";
    }
}
