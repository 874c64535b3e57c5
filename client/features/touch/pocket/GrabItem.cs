namespace KITRA.SceneTouch.Item;

using System.Numerics;
using KITRA.Common.Item;
using KITRA.SceneTouch.Character.Collider;
using KITRA.SceneTouch.ItemEffect;
using static WholeInput.MultiInputSystem;

/// <summary>
/// The copy of an item that a glove carries above the finger, and below the character's eyes. Letting go over the character
/// uses it, unless a dialog has opened meanwhile.
/// </summary>
public sealed class GrabItem : UIBase
{
    /// <summary>How far above the finger it is carried, in its own heights.</summary>
    const float Lift = 1.25f;

    /// <summary>How far the mouth lies below the middle of the face, in heights of the face.</summary>
    const float MouthBelowCentre = .13f;

    /// <summary>How far below the mouth an item is held up, so that it hides no eyes.</summary>
    const float FoodBelowMouth = 40,
        HandsBelowMouth = 150;

    /// <summary>How near to the face an item comes before it is held up to the character.</summary>
    const float Reach = 100;

    /// <summary>How long an item takes from the finger to where it is held up, and back.</summary>
    const float OfferSeconds = .2f;

    /// <summary>How far below the mouth the character's hands take what is no food.</summary>
    const float TakenBelowMouth = 240;

    const float VanishSeconds = .4f;

    public required ItemSUI itemS_UI;

    Vector2 finger;

    /// <summary>0 above the finger, 1 held up to the character.</summary>
    float offered;

    public bool IsGrabbingItem { get; private set; } = true;
    public bool IsUseGrabItem { get; private set; }

    /// <summary>The action of giving this item.</summary>
    public InputAllInfo AsInput { get; private set; }

    /// <summary>Food goes to the mouth, everything else into the hands.</summary>
    bool IsFood => (ReactionItemType)AsInput.itemType is ReactionItemType.Food or ReactionItemType.EventFood;

    static Node? Face => TouchSystem.Character?.PlayerCollider?.GetPartsColliderRect(ColliderPartsType.PARTS_FACE);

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
        var isBrokenOff = state is MultiTouchInfo.NONE or MultiTouchInfo.CANCELED;
        if (!isBrokenOff)
            MoveItem();
        if (isBrokenOff || state == MultiTouchInfo.ENDED)
            Drop(isLetGo: !isBrokenOff);
    }

    void MoveItem()
    {
        finger = TouchManager.Finger;
        if (Node.Parent is not { } canvas)
            return;
        var place = canvas.FromScreen(finger) + new Vector2(0, Lift * Node.Height);
        if (Mouth() is { } mouth)
        {
            offered = Math.Clamp(offered + (HidesFace(canvas.ToScreen(place)) ? 1 : -1) * Clock.Delta / OfferSeconds, 0, 1);
            var below = new Vector2(0, IsFood ? FoodBelowMouth : HandsBelowMouth);
            place = Vector2.Lerp(place, mouth - below, Curve.Out.At(offered));
        }
        Node.LocalPosition = new(place, 0);
    }

    /// <summary>Whether an item in this place of the screen would lie over the character's face.</summary>
    static bool HidesFace(Vector2 place)
    {
        if (Face is not { } face)
            return false;
        var low = face.ToScreen(face.Rect.Corner) - new Vector2(Reach);
        var high = face.ToScreen(face.Rect.Corner + face.Rect.Size) + new Vector2(Reach);
        return place.X > low.X && place.X < high.X && place.Y > low.Y && place.Y < high.Y;
    }

    /// <param name="isLetGo">Else the touch was broken off, as by another window or finger, and the item goes back.</param>
    void Drop(bool isLetGo)
    {
        IsGrabbingItem = false;
        IsUseGrabItem = isLetGo && !TouchSystem.IsDialogOpen && IsCollideTouchZoneToRay();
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
        if (Mouth() is { } mouth)
            Tween.Move(item, mouth - new Vector2(0, IsFood ? 0 : TakenBelowMouth), VanishSeconds, Curve.Names["out"]);
        Tween.Scale(item, item.Scale * .3f, VanishSeconds, Curve.Names["fall"]).OnFinished(item.Destroy);
    }

    /// <summary>Where food goes, as a place on the canvas.</summary>
    Vector2? Mouth()
    {
        if (Face is not { } face)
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
