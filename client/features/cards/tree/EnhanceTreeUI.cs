namespace KITRA.SceneContacts;

using KITRA.Common.Card;
using KITRA.Network.Response;
using KITRA.SceneHome.App;
using KITRA.Tutorial;
using PosData = KITRA.SceneContacts.EnhanceTreeCsvManager.EnhanceTreePosData;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>The growth tree: the card at the left, and its vine of nodes to scroll along.</summary>
public sealed partial class EnhanceTreeUI : UIBase
{
    public required CardLUI cardLS;
    public required Text cardName,
        levelText,
        levelMaxText;
    public required SinList sins;
    public required LevelButtons levelButtons;

    /// <summary>
    /// Runs when the tree has changed the card, or a refused change was taken back. By then another screen may be in view.
    /// </summary>
    [Runtime]
    public Action? onCardChanged;

    ContactsModalUI modalUI = null!;
    CardTree cardTreeInfo = null!;
    List<PosData> cardTreePosInfo = [];
    int shownImageNo;

    public int cardId => cardTreeInfo.card_id;
    AnyCard Card => AnyCard.Owned(cardId)!;

    /// <summary>The tree's nodes are changed in place, so that the stored answer stays true.</summary>
    public void Init(CardTree tree, List<PosData> layout, ContactsModalUI modal, TreeGoal goal)
    {
        cardTreeInfo = tree;
        cardTreePosInfo = layout;
        modalUI = modal;
        levelButtons.Init(modal, LevelChange);
        ShowPrint(Card);
        sins.Show(Card.Params);
        DeriveStates();
        ViewTree();
        LevelChange();
        scrollTarget = WantedNode(goal) ?? PinnedNode;
        // It would jump there when the glide begins.
        scroll.Content!.AnchoredPosition = new(GlideTo(scrollTarget).From, 0);
    }

    /// <summary>The screen has slid in.</summary>
    public void Arrive()
    {
        SetScrollPos(scrollTarget);
        CheckTutorial();
    }

    /// <summary>Another app has gone.</summary>
    public void Reload()
    {
        LevelChange();
        ReopenDialog();
    }

    void CheckTutorial() => modalUI.StartRoutine(TreeTutorial());

    /// <summary>The guide on the first visit; a dialog that is to open again waits for it.</summary>
    IEnumerator TreeTutorial()
    {
        yield return Wait.While(() => AppSceneManager.IsCovered);
        yield return TutorialManager.IntroduceOnce(TutorialType.Tree);
        ReopenDialog();
    }

    EnhanceNode? WantedNode(TreeGoal goal) =>
        modalUI.Left is { IsLevelCap: false } left ? nodeList.Find(icon => icon.nodeInfo.node_id == left.NodeId)
        : goal.IsBloom ? nodeList.Find(icon => icon.nodeInfo.Kind() == NodeType.blooming)
        : goal.CollectionId != 0 ? nodeList.Find(icon => icon.nodeInfo.collection_id == goal.CollectionId)
        : null;

    /// <summary>Brings back the dialog from which the player left to find an item.</summary>
    void ReopenDialog()
    {
        if (modalUI.TakeLeft() is not { } left)
            return;
        if (left.IsLevelCap)
            levelButtons.ReopenLevelLimitExceed();
        else if (nodeList.Find(icon => icon.nodeInfo.node_id == left.NodeId)?.nodeInfo is { } node && !node.IsReleased())
            OpenNodeDialog(node);
    }

    void OpenNodeDialog(TreeNode node) =>
        modalUI.UnlockNode(cardId, TreeStates.IsBeforeNodeNoOpen(cardTreeInfo, cardTreePosInfo, node), node, UnlockNode);

    /// <summary>Takes the latest answer to an unlock into the tree, once.</summary>
    void UnlockNode()
    {
        if (!this.Exists())
            return;
        if (ResponseCache.CardOpenNode?.card_tree is { } answer && answer.card_id == cardId)
        {
            cardTreeInfo.pin_position = answer.pin_position;
            foreach (var node in answer.tree)
                if (cardTreeInfo.NodeNo(node.node_no) is { } known)
                {
                    known.unlock_status = node.unlock_status;
                    // The birthday discount may have begun or ended.
                    known.money = node.money;
                }
        }
        ResponseCache.CardOpenNode = null;
        LevelChange();
        onCardChanged?.Invoke();
    }

    /// <summary>Level, skill and items decide which nodes are open, so every change to the card ends here.</summary>
    void LevelChange()
    {
        DeriveStates();
        NodeStatusChange();
        ReloadCard();
    }

    void ReloadCard() => ViewCardInfo(Card);

    void DeriveStates()
    {
        var card = Card;
        TreeStates.Derive(cardTreeInfo, cardTreePosInfo, node =>
            card.Level >= node.need_level
            && card.SkillLevel >= node.need_skill_level
            && node.cost.All(cost => ItemDataManager.TotalCountByItemId(cost.item_id) >= cost.need_count)
        );
    }

    void ViewCardInfo(AnyCard card)
    {
        if (card.ImageNo != shownImageNo)
            ShowPrint(card);
        cardLS.RankChange(card.Rank);
        cardName.Value = card.Face.Name;
        levelText.Value = $"{card.Level}";
        levelMaxText.Value = $"/{card.MaxLevel}";
        sins.Show(card.Params, isGrowth: true);
        levelButtons.Show(card);
    }

    void ShowPrint(AnyCard card)
    {
        shownImageNo = card.ImageNo;
        card.ShowIn(cardLS);
    }
}
