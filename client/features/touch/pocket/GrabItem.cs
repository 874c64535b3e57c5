namespace KITRA.SceneTouch.Item;

using System.Numerics;
using KITRA.Common.Item;
using KITRA.SceneTouch.Character.Collider;
using KITRA.SceneTouch.ItemEffect;
using static WholeInput.MultiInputSystem;

/// <summary>The copy of an item that a glove carries above the finger. Letting go over the character uses it.</summary>
public sealed class GrabItem : UIBase
{
    /// <summary>How far above the finger it is carried, in its own heights.</summary>
    const float Lift = 1.25f;

    /// <summary>How far the mouth lies below the middle of the face, in heights of the face.</summary>
    const float MouthBelowCentre = .13f;

    const float SinkDepth = 330,
        VanishSeconds = .4f;

    public required ItemSUI itemS_UI;

    Vector2 finger;

    public bool IsGrabbingItem { get; private set; } = true;
    public bool IsUseGrabItem { get; private set; }

    /// <summary>The action of giving this item.</summary>
    public InputAllInfo AsInput { get; private set; }

    public Action? UseItemProc { get; set; }
    public Action? ReleaseItem { get; set; }

    public void Init(TouchItem touchItem)
    {
        var row = touchItem.ReactionItem;
        var code = touchItem.ItemData.MasterData?.item_code ?? "";
        AsInput = new(InputType.USE_ITEM, CharaPartType.NONE, row.type, row.special_type, row.item_id, code);
        TouchItem.Show(itemS_UI, touchItem.ItemData);
        // In the air it has no tile, nor the frame that marks a favourite.
        SetEnable(itemS_UI.BaseImage, false);
        itemS_UI.ActiveParticle_S = false;
        itemS_UI.ActiveParticle_L = false;
        TouchSystem.SetParentOn2DCanvas(Node);
        MoveItem();
    }

    protected override void OnFrame() => GrabAndMoveItem();

    void GrabAndMoveItem()
    {
        if (!IsGrabbingItem)
            return;
        var state = GetTouchInfo();
        if (state is not (MultiTouchInfo.NONE or MultiTouchInfo.CANCELED))
            MoveItem();
        if (state is MultiTouchInfo.ENDED or MultiTouchInfo.NONE)
            Drop();
    }

    void MoveItem()
    {
        finger = TouchManager.Finger;
        if (Node.Parent is { } canvas)
            Node.LocalPosition = new(canvas.FromScreen(finger) + new Vector2(0, Lift * Node.Height), 0);
    }

    void Drop()
    {
        IsGrabbingItem = false;
        IsUseGrabItem = IsCollideTouchZoneToRay();
        if (IsUseGrabItem)
        {
            UseItemProc?.Invoke();
            ItemEffectCreator.CreateItemEffect(
                (ReactionItemSpecialType)AsInput.itemSpecialType,
                TouchSystem.Canvas2dChara?.Node,
                finger
            );
            Vanish();
        }
        ReleaseItem?.Invoke();
    }

    /// <summary>The item outlives the glove that carried it for a moment.</summary>
    void Vanish()
    {
        var item = itemS_UI.Node;
        item.SetParent(Node.Parent, keepWorld: true);
        var isPresent = (ReactionItemType)AsInput.itemType is ReactionItemType.Gift or ReactionItemType.EventGift;
        var hands = new Vector2(item.LocalPosition.X, item.LocalPosition.Y - SinkDepth);
        Tween.Move(item, isPresent ? hands : Mouth() ?? hands, VanishSeconds, Curve.Names["out"]);
        Tween.Scale(item, item.Scale * .3f, VanishSeconds, Curve.Names["fall"]).OnFinished(item.Destroy);
    }

    /// <summary>Where food and remedies go, as a place on the canvas.</summary>
    Vector2? Mouth()
    {
        if (TouchSystem.Character?.PlayerCollider?.GetPartsColliderRect(ColliderPartsType.PARTS_FACE) is not { } face)
            return null;
        var mouth = face.Rect.Centre - new Vector2(0, face.Height * MouthBelowCentre);
        return Node.Parent?.FromScreen(face.ToScreen(mouth));
    }

    /// <summary>Any of the character's areas counts.</summary>
    bool IsCollideTouchZoneToRay() => HitAreas.First(TouchSystem.Camera2D, finger, TouchManager.TouchLayers) != null;
}

/// <summary>Holds the one item that is in the air.</summary>
public sealed class GrabItemManager : BehaviourSingleton<GrabItemManager>
{
    GrabItem? grabItem;

    public static GrabItem? GrabItem => Instance.grabItem;

    public static void SetGrabItem(GrabItem item) => Instance.grabItem = item;

    public static void DeleteGrabItem()
    {
        GrabItem?.Node.Destroy();
        Instance.grabItem = null;
    }

    public static bool IsExistGrabItem() => GrabItem != null;

    public static bool IsUseGrabItem() => GrabItem is { IsUseGrabItem: true };

    public static bool IsGrabbingItem() => GrabItem is { IsGrabbingItem: true };
}
