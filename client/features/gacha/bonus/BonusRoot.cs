/*
 * Shows how far the player's draws on a board have come towards its bonuses, as a summary on the
 * page and as a full list. BonusRoot.Init keeps the board's id and shows the next bonus; a tap
 * opens the dialog with that id, and the dialog works out its own BonusProgress.
 * BonusViewController then adds a row for each reward, and BonusInfo compares that reward with the
 * same progress to pick its marks and text.
 */
namespace KITRA.Gacha.UI;

using KITRA.Gacha.Modal;

/// <summary>The next bonus on the page; a tap lists them all.</summary>
public sealed class BonusRoot : UIBase
{
    public required PrizeIcon icon;
    public required Node completeObj;
    public required Text textOmake;
    public required KITRA.Modal.Button buttonOmake;

    int gachaId;

    protected override void OnCreate() => buttonOmake.SetButtonListener(OnClick_Bonus);

    public void Init(GachaDataManager.GachaData gachaData)
    {
        gachaId = gachaData.GachaId;
        var progress = new BonusProgress(gachaData);
        var next = progress.Next;
        // A board without bonuses hides the whole node, because Next is null there as well and the
        // "complete" mark would otherwise show.
        Node.Active = progress.Rewards.Length > 0;
        icon.Node.Active = next != null;
        completeObj.Active = next == null;
        textOmake.Value =
            next == null
                ? LocalizeManager.Get("GACHA_BONUS_COMPLETE")
                : LocalizeManager.FormatPlural("GACHA_BONUS_NEXT", progress.MoreTimes);
        if (next != null)
            icon.Show(next.card_id, 0, next.item_id, 0, next.collection_id);
    }

    void OnClick_Bonus() => GachaCoroutineManager.StartCoroutineByInstance(BonusListProc());

    IEnumerator BonusListProc()
    {
        var dialog = Manager.GetBonusModal(null);
        dialog.Init(gachaId, null);
        yield return Wait.While(() => dialog.Exists());
        buttonOmake.SetButtonListener(OnClick_Bonus);
    }
}

/// <summary>The list of a board's bonuses.</summary>
public sealed class BonusViewController : UIBase
{
    public required BonusInfo omakeCloneObj;

    public void Init(BonusProgress progress)
    {
        var rows = Node.Get<LazyRows>()!;
        rows.SetWarning(LocalizeManager.Get("GACHA_MODAL_BONUS_WARNING"));
        // Rewards is sorted by need_count, so the rows run from the earliest bonus to the last.
        foreach (var reward in progress.Rewards)
            rows.Add(omakeCloneObj, row => row.Init(reward, progress));
        rows.Show();
    }
}

/// <summary>One bonus in the list: received, next, or later.</summary>
public sealed class BonusInfo : UIBase
{
    public required PrizeIcon icon;
    public required Node specialBaseObj,
        getMarkObj,
        textNext;
    public required Text textName,
        textTimes;

    /// <summary>
    /// The reward must come from progress.Rewards, since it is compared with Next and with the last
    /// entry. With 12 draws and bonuses at 10, 30 and 50, the rows read: received, 18 more, and 50
    /// in total.
    /// </summary>
    public void Init(Network.Response.MasterGacha.List.CountReward reward, BonusProgress progress)
    {
        // Reaching the count exactly is enough, as in BonusProgress.Earned; the two tests must
        // agree, or a row could be both received and next.
        var isEarned = reward.need_count <= progress.NowTimes;
        icon.Show(reward.card_id, reward.card_lv, reward.item_id, reward.get_count, reward.collection_id);
        textName.Value = PrizeIcon.NameOf(reward.card_id, reward.item_id, reward.collection_id);
        specialBaseObj.Active = reward == progress.Rewards[^1];
        getMarkObj.Active = isEarned;
        textNext.Active = reward == progress.Next;
        textTimes.Value =
            isEarned ? LocalizeManager.Get("GACHA_MODAL_BONUS_GET")
            : reward == progress.Next ? LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_NEXT_TIMES", progress.MoreTimes)
            : LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_TIMES", reward.need_count);
    }
}
