namespace KITRA.SceneContacts;

using System.Numerics;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

/// <summary>The piece of vine that leads to a node; it lights up when that node is unlocked.</summary>
public sealed class EnhanceTreeRoute : UIBase
{
    const float LightSeconds = .4f;

    public required Picture image,
        onObj;
    TreeNode next = null!;

    public void Init(Vector2 startPos, TreeNode nextNode)
    {
        next = nextNode;
        Node.AnchoredPosition = startPos;
        onObj.Node.Active = next.IsReleased();
    }

    public void SetEndPos(Vector2 end)
    {
        var way = end - Node.AnchoredPosition;
        Node.Size = Node.Size with { X = way.Length() };
        Node.Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        Node.SetFirst();
    }

    public void RouteType()
    {
        var name = next.State() switch
        {
            UnlockStatus.releaseable => "Root_Tree_Lock_Open",
            UnlockStatus.notShow => "Root_Tree_DashedLine",
            _ => "Root_Tree_Lock",
        };
        image.Sprite = Assets.Sprite("Contacts/" + name);
        if (next.IsReleased() && !onObj.Node.Active)
            Tween.Run(Node, share => onObj.FillAmount = share, LightSeconds);
        onObj.Node.Active = next.IsReleased();
    }
}
