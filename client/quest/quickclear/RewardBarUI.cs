namespace KITRA.SceneQuest.UI;

using KITRA.Common.Card;
using KITRA.Common.Item;

/// <summary>One reward in a row of takings; it stays unseen until it pops up.</summary>
public sealed class RewardBarUI : UIBase
{
    public required ClipPlayer anim;
    public required ItemSUI itemSUI;
    public required CardPartsSUI cardPartsSUI;
    public required Node eventBoost,
        hantCardBoostUI;
    public required Text hantCardBoostText;

    /// <summary>upHantItemCount is how many more the team's event cards brought.</summary>
    public void Init(ItemDataManager.ItemData item, int count, bool isBoost, int upHantItemCount)
    {
        var isFragment = item.ItemType == (int)ItemType.CardFragment;
        itemSUI.Node.Active = !isFragment;
        cardPartsSUI.Node.Active = isFragment;
        if (isFragment)
            cardPartsSUI.Init(item.ItemId, () => DropItemUI.OpenFragment(item.ItemId), getCount: count);
        else
            itemSUI.Init(item.ItemId, count);
        eventBoost.Active = isBoost;
        hantCardBoostUI.Active = upHantItemCount > 0;
        hantCardBoostText.Value = LocalizeManager.Format("QUEST_QUICK_CLEAR_RESULT_MODAL_CARD_BOOST_TEXT", upHantItemCount);
    }

    /// <summary>Whether a tap opens the reward's details.</summary>
    public void SetInteractable(bool active)
    {
        if (itemSUI.Node.Active)
            itemSUI.IsEnableViewItemInfo = active;
        else
            cardPartsSUI.ButtonEnabled = active;
    }

    public void PlayRewardAnim() => anim.Play();

    public void Skip() => ShowEnd(anim);

    public static void ShowEnd(ClipPlayer player)
    {
        player.Stop();
        var clip = player[0]!;
        clip.Time = clip.Length;
        clip.Sample();
    }
}
