namespace KITRA.SceneContacts;

using KITRA.Phone;
using VemraUtil;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

// What follows a gain, and the guides.
public sealed partial class ContactsModalUI
{
    public required Node phoneRoot,
        phoneMenuRoot;

    public void SkillLevelUp(AnyCard card)
    {
        skillLevelUp.Set(card, card.SkillLevel - 1, card.SkillLevel);
        Show(skillLevelUp);
    }

    public void ItemChange(int item_id, int upNum, AnyCard card)
    {
        itemChange.Set(item_id, upNum, card);
        Show(itemChange);
    }

    /// <summary>Ends when the player has closed it, or as soon as the gain turns out to be refused.</summary>
    public IEnumerator RankUp(AnyCard card, TreeNode.Reward? reward, Func<bool> isRefused)
    {
        rankUp.Set(card, reward);
        return ShowResult(rankUp, isRefused);
    }

    /// <inheritdoc cref="RankUp"/>
    public IEnumerator Present(TreeNode node, int charaId, Func<bool> isRefused) =>
        present.Set(node, charaId) ? ShowResult(present, isRefused) : Array.Empty<object>().GetEnumerator();

    public void Flowering(AnyCard card, Action reloadAct)
    {
        flowering.Init(card, reloadAct);
        Show(flowering);
    }

    /// <summary>Plays the call that a node gives: the player rings if <paramref name="isCall"/>, else the other one does.</summary>
    public IEnumerator PhoneCall(TreeNode node, bool isCall)
    {
        if (ResponseCache.MetaGetData?.GetPhoneByCollectionId(node.collection_id) is not { } phone)
            yield break;
        var menu = Templates.Load<Adv.MenuManager>("Adv/Menu", phoneMenuRoot)!;
        menu.Node.SetLayer(Layer.Modal);
        SetActive(menu, false);
        // Another app would hide the call and cut it off.
        using var hold = new Hold(Off.Overlays);
        try
        {
            yield return PhoneManager.StartCallByPhoneData(
                isCall ? PhoneType.Call : PhoneType.Incoming,
                phone,
                phoneRoot,
                menu,
                true,
                null
            );
        }
        finally
        {
            menu.Node.Destroy();
        }
    }

    IEnumerator ShowResult(ContactsDialog dialog, Func<bool> isRefused)
    {
        Show(dialog);
        yield return Wait.While(() => dialog.Exists() && dialog.Node.Active && !isRefused());
        Hide(dialog);
    }
}
