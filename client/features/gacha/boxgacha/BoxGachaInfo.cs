/*
 * Fills one prize row by joining two records: the player's reward gives the number drawn so far,
 * and the master gives the prize itself and its stock. Both must describe the same prize, as
 * nothing here compares their ids.
 */
namespace KITRA.SceneBoxGacha.Modal.Detail;

using KITRA.Gacha.UI;
using KITRA.Network.Response;

/// <summary>One prize of a drawer, and how many of it were drawn.</summary>
public sealed class BoxGachaInfo : UIBase
{
    const float GoneAlpha = .4f;

    public required PrizeIcon icon;
    public required Text textRewardName,
        textAnnotaion,
        textExecutionTime;
    public required Node goMarkPickup,
        goGet;

    public void Init(BoxGacha.List.Box.Reward reward, MasterBoxGacha.List.Box.Reward master)
    {
        // With a stock of 3, the prize is gone at the third draw: the text, the mark and the faded
        // icon all follow this flag.
        var isGone = reward.get_count >= master.max_count;
        icon.Show(master.card_id, master.card_lv, master.item_id, master.get_count, master.collection_id);
        textRewardName.Value = PrizeIcon.NameOf(master.card_id, master.item_id, master.collection_id);
        textAnnotaion.Value = master.detail;
        var format = LocalizeManager.Get(isGone ? "BOXGACHA_DETAIL_INFO_COUNT_NUM_GET" : "BOXGACHA_DETAIL_INFO_COUNT_NUM");
        textExecutionTime.Value = string.Format(format, reward.get_count, master.max_count);
        goMarkPickup.Active = master.IsSpecial;
        goGet.Active = isGone;
        icon.Node.Need<Group>().Alpha = isGone ? GoneAlpha : 1;
    }
}
