namespace KITRA.SceneTouch.Item;

using System.Numerics;
using KITRA.Common.Item;
using KITRA.SceneTouch.ItemEffect;
using static WholeInput.MultiInputSystem;

/// <summary>The copy of an item that a glove carries above the finger. Letting go over the character uses it.</summary>
public sealed class GrabItem : UIBase
{
    /// <summary>How far above the finger it is carried, in its own heights.</summary>
    const float Lift = 1.25f,
        SinkDepth = 330,
        SinkSeconds = .4f;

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
            SinkIntoHands();
        }
        ReleaseItem?.Invoke();
    }

    /// <summary>The gift outlives the glove that carried it for a moment.</summary>
    void SinkIntoHands()
    {
        var gift = itemS_UI.Node;
        gift.SetParent(Node.Parent, keepWorld: true);
        var hands = new Vector2(gift.LocalPosition.X, gift.LocalPosition.Y - SinkDepth);
        Tween.Move(gift, hands, SinkSeconds, Curve.Names["out"]);
        Tween.Scale(gift, gift.Scale * .3f, SinkSeconds, Curve.Names["fall"]).OnFinished(gift.Destroy);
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
