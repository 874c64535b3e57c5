namespace KITRA.SceneTouch;

using KITRA.Modal;
using KITRA.SceneTouch.Character;
using KITRA.SceneTouch.Item;
using KITRA.SceneTouch.Loader;
using KITRA.SceneTouch.ReAction;
using KITRA.SceneTouch.UI;
using KITRA.SceneTouch.UI.ItemMenu;
using WholeInput;

/// <summary>Keeps a visit's points and actions, and turns each action into the character's reaction.</summary>
public sealed partial class TouchSystem : BehaviourSingleton<TouchSystem>
{
    public const int ActionRimit = 3;

    public TouchCharacter? character;
    public Camera? camera2d;
    public Canvas? canvas2d,
        canvas2dChara;

    int rimitActionMax,
        rimitActionCount,
        totalRelationPoint;
    bool isEnableHighTouch;
    string[] voicePaths = [];

    public static TouchCharacter? Character => Instance.character;
    public static Camera? Camera2D => Instance.camera2d;
    public static Canvas? Canvas2dChara => Instance.canvas2dChara;
    public static bool IsEnableHighTouch => Instance.isEnableHighTouch;
    public static int RimitActionMax => Instance.rimitActionMax;

    /// <summary>The actions that are left.</summary>
    public static int RimitActionCount => Instance.rimitActionCount;

    /// <summary>May be negative until the result.</summary>
    public static int TotalRelationPoint => Instance.totalRelationPoint;

    /// <summary>Raw touches pass through dialogs and the shop, so nothing is polled while one is open.</summary>
    public static bool IsDialogOpen =>
        TouchItemMenuUI.Instance is { shopMenu.IsOpen: true }
        || ModalManager.ObjectList.Exists(static dialog => dialog.Exists() && dialog.ActiveInTree);

    public static ItemPreference? PreferenceFor(string? itemCode) =>
        itemCode != null && Character?.ItemPreferencesFromItemCode.TryGetValue(itemCode, out var preference) == true
            ? preference
            : null;

    public static void SetParentOn2DCanvas(Node child) => child.SetParent(Instance.canvas2d?.Node);

    // ---- setting up

    public static IEnumerator CreateDatas()
    {
        yield return AllCSVLoad.Load();
        SuggestionDataManager.Initialize();
    }

    /// <summary>A character without a bond record starts at level 1.</summary>
    public static IEnumerator InitializeCharacter(int chara_id)
    {
        if (Character is not { } character)
            yield break;
        var bond = CharacterManager.GetById(chara_id);
        yield return character.Initialize(chara_id, new(bond?.Ll ?? 1, bond?.RelativeLp ?? 0, bond?.Lp ?? 0));
        InitializeReactionParams();
        TouchUI.Instance?.SetNameText(ResponseCache.GetMasterCharacterFromId(chara_id)?.title ?? "");
    }

    public static void InitializeReactionParams()
    {
        ReActionDataManager.Initialize();
        ReActionSystem.UpdateCharacterReactionTable_Input();
        Instance.isEnableHighTouch = SuggestionDataManager.IsHighTouchCollision();
        Character?.SetActiveHighTouchCollider(IsEnableHighTouch);
    }

    public static void Initialize()
    {
        TouchUI.Instance?.Initialize(ActionRimit);
        Instance.rimitActionMax = ActionRimit;
        Instance.rimitActionCount = ActionRimit;
    }

    /// <summary>Takes over the points and the used actions of an interrupted visit.</summary>
    public static void Resume(int points, int usedActions)
    {
        Instance.totalRelationPoint = points;
        Instance.rimitActionCount = RimitActionMax - usedActions;
    }

    public static void IntroReaction() => Character?.SetFirstWordsAndMotions();

    // ---- actions

    /// <summary>The action of this frame, if there is one.</summary>
    public static InputAllInfo CheckTouchCharacter()
    {
        // A gift that has been dropped counts even if a dialog has opened meanwhile: it is used up already.
        if (GrabItemManager.IsUseGrabItem() || !IsDialogOpen)
            TouchManager.UpdateInput();
        else
            TouchManager.InitInputInfo(true);
        if (!GrabItemManager.IsGrabbingItem())
            GrabItemManager.DeleteGrabItem();
        return TouchManager.GetInputAllInfo;
    }

    public static void ExecuteIgnore() => TouchManager.OrderActionIgnore();

    /// <summary>Plays the reaction to the last action, and counts it.</summary>
    public static void ActionCharacter()
    {
        var system = Instance;
        var result = Character?.ReAction(TouchManager.GetInputAllInfo) ?? ReactionResult.NONE;
        system.totalRelationPoint += TouchCharacter.GetUpeerRelationValue(result);
        ReActionSystem.UpdateCharacterReactionTable_Input();
        if (!IsRestActionCount())
            return;
        system.rimitActionCount--;
        TouchUI.Instance?.UpdateRimitCountMarks();
    }

    public static bool IsRestActionCount() => RimitActionCount > 0;

    /// <summary>A high five is offered only until the first reaction has ended.</summary>
    public static void HighTouchColliderControl()
    {
        if (!IsEnableHighTouch)
            return;
        Character?.SetActiveHighTouchCollider(false);
        Instance.isEnableHighTouch = false;
    }

    // ---- speaking

    /// <summary>Moves the character at once, and queues the words with their voices for the message box.</summary>
    public static void Say(WordsAndMotions speech)
    {
        Character?.SetMotion(speech.motions);
        Instance.voicePaths = [.. speech.voicePaths.Where((_, line) => speech.words[line] != "")];
        StartCharaProcess(speech.words);
    }

    /// <summary>Queues the texts that are not empty; the lips move while each is typed.</summary>
    static void StartCharaProcess(string[] words)
    {
        var spoken = Array.FindAll(words, text => text != "");
        Character?.SetWordNum(spoken.Length);
        TouchUI.Instance?.SetMessageText(spoken);
    }

    /// <summary>What to run when each message begins: its voice.</summary>
    public static List<Action?> GetMsgBeginEvents() =>
        [.. Instance.voicePaths.Select(path => TouchMessageBoxUI.OnFirstPage(() => TouchSoundSystem.PlayVoice(path, false)))];

    public static bool IsNextAction() =>
        (
            MultiInputSystem.GetTouchInfo() == MultiInputSystem.MultiTouchInfo.ENDED && !TouchManager.IsActing
            || Input.IsTapKeyPressed
        ) && !IsDialogOpen;
}
