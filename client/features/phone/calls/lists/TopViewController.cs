namespace KITRA.Phone;

using KITRA.Common.Bonds;
using KITRA.Phone.FriendList;
using KITRA.Phone.FriendSearchAdd;
using KITRA.SceneHome.UI.MenuIcon;
using KITRA.Tutorial;
using VemraUtil.Animation;
using VemraUtil.Scene;

/// <summary>The phone's tabs, from the top.</summary>
public enum PhoneTab
{
    History,
    PhoneBook,
    FriendList,
    FriendSearch,
    Invite,
}

/// <summary>The pages behind the phone's tabs.</summary>
public sealed class TopViewController : UIBase
{
    public required AnimationInOut anmInOut;
    public required HistoryViewController historyVC;
    public required PhoneBookViewController phoneBookVC;
    public required FriendListViewController friendListVC;
    public required FriendSearchAddController friendSearchVC;
    public required BondsList bondsList;
    public required Friend.FriendNumBadge callBadge,
        giftBadge,
        requestBadge;

    /// <summary>By <see cref="PhoneTab"/>.</summary>
    public Node?[] pages = [];

    public Action<HistoryListItem>? OnPlayHistory { get; set; }
    public Action<int>? OnSelectPhoneBook { get; set; }
    public BondsList? BondsList => bondsList;

    /// <summary>This call, a collection, stands first in the history.</summary>
    public void Prepare(int firstCall)
    {
        historyVC.OnSelect = row => OnPlayHistory?.Invoke(row);
        phoneBookVC.OnSelect = charaId => OnSelectPhoneBook?.Invoke(charaId);
        friendListVC.TabBadge = giftBadge;
        friendSearchVC.TabBadge = requestBadge;
        historyVC.Prepare(firstCall);
        phoneBookVC.AddItems();
        SceneManager.StartCoroutineByInstance(friendListVC.Prepare());
        SceneManager.StartCoroutineByInstance(friendSearchVC.Prepare());
    }

    public void ShowPage(PhoneTab tab)
    {
        for (var i = 0; i < pages.Length; i++)
            SetActive(pages[i], i == (int)tab);
    }

    public void UpdateHistoryBadge()
    {
        historyVC.UpdateBadge();
        callBadge.FriendCount = PhoneMenuUI.UnheardCount;
    }

    /// <summary>Points at the first call.</summary>
    public void SetTutorial23_8()
    {
        if ((historyVC.GetTutorialItem() ?? historyVC.Items.FirstOrDefault())?.transTutorialMask is { } mask)
            Lesson.PointAtRow(mask, mask.Width / 2 - 52);
    }
}
