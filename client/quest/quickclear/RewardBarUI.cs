namespace KITRA.SceneQuest.UI;

using Engine;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;

/// <summary>One reward in a row of takings; it stays unseen until it pops up.</summary>
public sealed class RewardBarUI : UIBase
{
    public ClipPlayer? anim;
    public ItemSUI? itemSUI;
    public CardPartsSUI? cardPartsSUI;
    public Node? eventBoost,
        hantCardBoostUI;
    public Text? hantCardBoostText;

    /// <summary>upHantItemCount is how many more the team's event cards brought.</summary>
    public void Init(ItemDataManager.ItemData item, int count, bool isBoost, int upHantItemCount)
    {
        var isFragment = item.ItemType == (int)ItemType.CardFragment;
        SetActive(itemSUI, !isFragment);
        SetActive(cardPartsSUI, isFragment);
        if (isFragment)
            cardPartsSUI!.Init(item.ItemId, () => DropItemUI.OpenFragment(item.ItemId), getCount: count);
        else
            itemSUI!.Init(item.ItemId, count);
        SetActive(eventBoost, isBoost);
        SetActive(hantCardBoostUI, upHantItemCount > 0);
        SetText(hantCardBoostText, LocalizeManager.Format("QUEST_QUICK_CLEAR_RESULT_MODAL_CARD_BOOST_TEXT", upHantItemCount));
    }

    /// <summary>Whether a tap opens the reward's details.</summary>
    public void SetInteractable(bool active)
    {
        if (itemSUI!.Node.Active)
            itemSUI.IsEnableViewItemInfo = active;
        else
            cardPartsSUI!.ButtonEnabled = active;
    }

    public void PlayRewardAnim() => anim!.Play();

    public void Skip() => ShowEnd(anim!);

    public static void ShowEnd(ClipPlayer player)
    {
        player.Stop();
        var clip = player[0]!;
        clip.Time = clip.Length;
        clip.Sample();
    }
}
