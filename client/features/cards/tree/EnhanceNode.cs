/*
 * Draws one node of the growth tree from its state and kind. Init binds the data and the tap
 * action and must come before NodeView, which is called again to redraw after a change. Between
 * calls the field shown holds the last state seen, which is how NodeView tells a change from a
 * plain redraw.
 */
namespace KITRA.SceneContacts;

using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>One node on the vine.</summary>
public sealed class EnhanceNode : UIBase
{
    static readonly Color lockedTint = new(0x8C / 255f, 0x80 / 255f, 0xB3 / 255f),
        lockedText = new(.72f, .66f, .86f);

    public required Picture iconImage;
    public required ClipPlayer anim;
    public required Node lockImage,
        unlockImage,
        getObj,
        getObj_move,
        needLvObj,
        nodeNameObj,
        itemObj;
    public required Text needLvText,
        nodeNameText;
    public required Button button;
    UnlockStatus shown;

    public TreeNode nodeInfo { get; private set; } = null!;

    public void Init(Action<TreeNode> tapAction, TreeNode node)
    {
        nodeInfo = node;
        // Starting from the present state keeps the first NodeView from playing the clip if
        // nothing changed in between.
        shown = node.State();
        Node.Name = $"Node{node.node_no}";
        button.OnTap(SeId.ShowPopup, () => tapAction(node));
    }

    /// <summary>Draws the node's present state, with a flourish if it has just been unlocked or come into view.</summary>
    public void NodeView()
    {
        var state = nodeInfo.State();
        var kind = nodeInfo.Kind();
        var isHidden = state == UnlockStatus.notShow;
        var isReleased = state == UnlockStatus.released;
        // This covers hidden nodes too, hence the extra isHidden tests below.
        var isLocked = !isReleased && state != UnlockStatus.releaseable;
        iconImage.Sprite = isHidden ? NodeLook.HiddenIcon : NodeLook.Icon(nodeInfo);
        iconImage.Color = isLocked && !isHidden ? lockedTint : Color.White;
        nodeNameText.Color = isLocked ? lockedText : Color.White;
        ShowPlate(nodeNameObj, nodeNameText, isHidden ? "" : NodeLook.Label(nodeInfo));
        ShowPlate(needLvObj, needLvText, isHidden || isReleased ? "" : NodeLook.Need(nodeInfo));
        itemObj.Active = kind == NodeType.rankup && !isReleased && !isHidden && nodeInfo.reward.Length > 0;
        getObj.Active = isReleased && kind is not (NodeType.start or NodeType.reward);
        getObj_move.Active = isReleased && kind == NodeType.reward;
        lockImage.Active = isLocked && !isHidden;
        unlockImage.Active = state == UnlockStatus.releaseable;
        // A released node stays tappable only if it is a reward.
        button.Enabled = !isHidden && kind != NodeType.start && (!isReleased || kind == NodeType.reward);

        // A step from locked to releaseable plays nothing; reaching released, or leaving notShow,
        // does.
        if (IsActive && state != shown && (isReleased || shown == UnlockStatus.notShow))
            anim.Play("Unlock");
        // Stored even while inactive, so a change missed then is not played later.
        shown = state;
    }

    static void ShowPlate(Node? plate, Text? label, string words)
    {
        SetActive(plate, words != "");
        SetText(label, words);
    }
}
