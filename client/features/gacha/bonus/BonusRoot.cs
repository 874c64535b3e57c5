namespace KITRA.Gacha.UI;

using System.Collections;
using Engine;
using KITRA.Data;
using KITRA.Gacha.Modal;
using KITRA.Localize;

/// <summary>The next bonus on the page; a tap lists them all.</summary>
public sealed class BonusRoot : UIBase
{
    public PrizeIcon icon = null!;
    public Node? completeObj;
    public Text? textOmake;
    public KITRA.Modal.Button buttonOmake = null!;

    int gachaId;

    protected override void OnCreate() => buttonOmake.SetButtonListener(OnClick_Bonus);

    public void Init(GachaDataManager.GachaData gachaData)
    {
        gachaId = gachaData.GachaId;
        var progress = new BonusProgress(gachaData);
        var next = progress.Next;
        Node.Active = progress.Rewards.Length > 0;
        SetActive(icon, next != null);
        SetActive(completeObj, next == null);
        SetText(
            textOmake,
            next == null
                ? LocalizeManager.Get("GACHA_BONUS_COMPLETE")
                : LocalizeManager.FormatPlural("GACHA_BONUS_NEXT", progress.MoreTimes)
        );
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
    public BonusInfo omakeCloneObj = null!;

    public void Init(BonusProgress progress)
    {
        var rows = Node.Get<LazyRows>()!;
        rows.SetWarning(LocalizeManager.Get("GACHA_MODAL_BONUS_WARNING"));
        foreach (var reward in progress.Rewards)
            rows.Add(omakeCloneObj, row => row.Init(reward, progress));
        rows.Show();
    }
}

/// <summary>One bonus in the list: received, next, or later.</summary>
public sealed class BonusInfo : UIBase
{
    public PrizeIcon icon = null!;
    public Node? specialBaseObj,
        getMarkObj,
        textNext;
    public Text? textName,
        textTimes;

    public void Init(Network.Response.MasterGacha.List.CountReward reward, BonusProgress progress)
    {
        var isEarned = reward.need_count <= progress.NowTimes;
        icon.Show(reward.card_id, reward.card_lv, reward.item_id, reward.get_count, reward.collection_id);
        SetText(textName, PrizeIcon.NameOf(reward.card_id, reward.item_id, reward.collection_id));
        SetActive(specialBaseObj, reward == progress.Rewards[^1]);
        SetActive(getMarkObj, isEarned);
        SetActive(textNext, reward == progress.Next);
        SetText(
            textTimes,
            isEarned ? LocalizeManager.Get("GACHA_MODAL_BONUS_GET")
                : reward == progress.Next ? LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_NEXT_TIMES", progress.MoreTimes)
                : LocalizeManager.FormatPlural("GACHA_MODAL_BONUS_TIMES", reward.need_count)
        );
    }
}
