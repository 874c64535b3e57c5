namespace KITRA.SceneTouch;

using System.Numerics;
using KITRA.SceneTouch.Character.Collider;
using KITRA.SceneTouch.Item;
using VemraUtil;
using WholeInput;
using static WholeInput.MultiInputSystem;

/// <summary>What a lesson leaves to the player.</summary>
[Flags]
public enum Gestures
{
    None = 0,
    Taps = 1,
    Strokes = 2,
    Shakes = 4,
    All = Taps | Strokes | Shakes,
}

/// <summary>Turns the player's raw input into at most one action a frame.</summary>
public sealed class TouchManager : BehaviourSingleton<TouchManager>
{
    /// <summary>The layers of the character's hit areas. An area on any other layer covers the character.</summary>
    public const int TouchLayers = 1 << (int)Layer.Collider | 1 << (int)Layer.EmotePlayer;

    const int AllLayers = ~0;

    readonly GyroScopeSystem gyroScopeSystem = new();
    readonly List<HitArea> hits = [];
    readonly TouchGesture gesture;
    InputAllInfo inputAllInfo = InputAllInfo.None;
    ColliderControl? charaColliderInfo;
    Gestures allowed = Gestures.All;
    bool orderActionIgnore,
        isPlaySpecialItemSE,
        isActing;
    double turnBegan;

    public TouchManager() => gesture = new(HitTest);

    public static InputAllInfo GetInputAllInfo => Instance.inputAllInfo;
    public static bool IsStroking => IsExistInstance && Instance is { gesture.IsStroking: true } && Takes(Gestures.Strokes);

    /// <summary>A gift can be carried over at any time.</summary>
    public static Gestures Allowed
    {
        set => Instance.allowed = value;
    }

    /// <summary>Where the finger is on the screen.</summary>
    public static Vector2 Finger => GetTouchPosition().AsVector2();

    /// <summary>The finger that made the last action is still down: lifting it must not take the answer away.</summary>
    public static bool IsActing => Instance.isActing;

    /// <summary>The next gift makes no sound, as its effect has its own.</summary>
    public static bool IsPlaySpecialItemSE
    {
        set => Instance.isPlaySpecialItemSE = value;
    }

    public static ColliderControl? CharaColliderInfo
    {
        set => Instance.charaColliderInfo = value;
    }

    static bool Takes(Gestures gesture) => (Instance.allowed & gesture) != 0;

    public static void OrderActionIgnore() => Instance.orderActionIgnore = true;

    /// <summary>From now on the player's next action is waited for.</summary>
    public static void BeginTurn()
    {
        Instance.turnBegan = Clock.UnscaledTime;
        InitShake();
    }

    public static void InitShake() => Instance.gyroScopeSystem.InitShakeParameter();

    public static void InitInputInfo(bool init_touch)
    {
        Instance.inputAllInfo = InputAllInfo.None;
        if (!init_touch)
            return;
        Instance.gesture.Reset();
        InitShake();
    }

    public static void UpdateInput()
    {
        var manager = Instance;
        manager.inputAllInfo = manager.Recognise();
        if (!manager.inputAllInfo.isInput)
            return;
        manager.gesture.Reset();
        manager.isActing = true;
        TouchSoundSystem.PlaySE(manager.SoundOf(manager.inputAllInfo.inputType));
        manager.isPlaySpecialItemSE = false;
    }

    protected override void OnFrame()
    {
        gyroScopeSystem.UpdateAcc();
        if (GetTouchInfo() == MultiTouchInfo.BEGAN)
            isActing = false;
        // The second click of a double click on a dialog is not meant for whom it covered.
        if (InFront.Count > 0)
            turnBegan = Clock.UnscaledTime;
    }

    SeId SoundOf(InputType action) =>
        action switch
        {
            InputType.TAP => SeId.VisitTap,
            InputType.SWIPE => SeId.VisitStroke,
            InputType.SHAKE => SeId.VisitShake,
            InputType.USE_ITEM => isPlaySpecialItemSE ? SeId.Invalid : SeId.VisitItemGive,
            _ => SeId.Select,
        };

    InputAllInfo Recognise()
    {
        if (orderActionIgnore)
        {
            orderActionIgnore = false;
            return new(InputType.IGNORE);
        }
        if (GrabItemManager.GrabItem is { } item)
        {
            // The touch that carries an item must not go on as a gesture.
            gesture.Reset();
            return item.IsUseGrabItem ? item.AsInput : InputAllInfo.None;
        }
        var touch = RecogniseTouch();
        var isShake = !TouchSystem.IsEnableHighTouch && Takes(Gestures.Shakes) && gyroScopeSystem.IsShake();
        return isShake && touch.inputType != InputType.SWIPE ? new(InputType.SHAKE) : touch;
    }

    InputAllInfo RecogniseTouch()
    {
        var state = GetTouchInfo();
        if (state is MultiTouchInfo.NONE or MultiTouchInfo.CANCELED)
            gesture.Reset();
        else if (state == MultiTouchInfo.BEGAN)
            gesture.Begin(Finger);
        else if (gesture.Move(Finger, Clock.Delta, Takes(Gestures.Strokes)) is not CharaPartType.NONE and var stroked)
            return new(InputType.SWIPE, stroked);
        else if (
            state == MultiTouchInfo.ENDED
            && gesture.End(Finger) is not CharaPartType.NONE and var tapped
            && Takes(Gestures.Taps)
            && Clock.UnscaledTime - turnBegan >= InputSystem.SecondsToDecide
        )
            return new(InputType.TAP, tapped);
        return InputAllInfo.None;
    }

    /// <summary>The character's area with the highest priority at a point; none where a widget covers the character.</summary>
    Node? HitTest(Vector2 point)
    {
        if (TouchSystem.Camera2D is not { } camera)
            return null;
        hits.Clear();
        HitAreas.Find(camera, point, AllLayers, hits);
        Node? best = null;
        foreach (var hit in hits)
        {
            if ((TouchLayers & 1 << hit.Node.Layer) == 0)
                return null;
            if (best == null || Priority(hit.Node) > Priority(best))
                best = hit.Node;
        }
        return best;
    }

    int Priority(Node area) => charaColliderInfo?.GetPartsPriority(ColliderControl.ConvertPartsType(area.Tag)) ?? -1;
}
