namespace KITRA.Relation;

using KITRA.Common;
using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>One gain of bond points, with the level and the points within it before the gain.</summary>
public sealed record RelationInfoData(int charaId, int getRelationValue, float prevRelationValue, int prevRelationLevel);

/// <summary>
/// The toast that shows gained bond points, one student after another, wherever the screen is free for it. It outlives scenes,
/// and what was broken off by a dialog or another screen is shown again after it.
/// </summary>
public sealed partial class RelationInfoUI : UIBase
{
    /// <summary>After this the toast comes with its placeholder.</summary>
    const float IconPatienceSeconds = 1;

    public float RelationGaugeInterval = .5f,
        WaitTimeToEndRelationUp = .1f,
        WaitTimeToUnGetRelations = .5f;
    public required Canvas canvas;
    public required ClipPlayer anim;
    public required RawPicture iconChara_M;
    public required Node iconBaseRect,
        iconCharaDefault;
    public required RelationLevelUpUI relationLevelUpObj;

    /// <summary>Run once after the next gauge, as a tutorial's words about it. Their screen waits for the toast.</summary>
    public readonly List<Func<IEnumerator>> extraRoutines = [];
    public Action? endExtraRoutinesAction;

    readonly List<RelationInfoData> gains = [];

    public static RelationInfoUI? Instance { get; private set; }

    /// <summary>A gain is on view or about to come.</summary>
    public static bool IsDue => Instance is { IsFree: true } toast && toast.Exists();

    public Node? IconBaseRect => iconBaseRect;

    /// <summary>False while the screen is captured, so that the toast is never part of a backdrop.</summary>
    public bool IsActiveView
    {
        get;
        set
        {
            field = value;
            Node.Need<Group>().Alpha = value ? 1 : 0;
        }
    } = true;

    /// <summary>Where notices may come, too, except in duels and visits, which need the whole of their screen.</summary>
    bool IsFree =>
        extraRoutines.Count > 0
        || BarPlace.IsFree && SceneManager.CurrentSceneId is not (SceneId.SceneBattle or SceneId.SceneTouch);

    public static void Create(int charaId, int getRelationValue, float prevRelationValue, int prevRelationLevel)
    {
        if (!Instance.Exists())
        {
            Instance = Templates.Load<RelationInfoUI>("Touch/RelationInfo");
            if (Instance == null)
                return;
            Scenes.Keep(Instance.Node);
        }
        Instance.gains.Add(new(charaId, getRelationValue, prevRelationValue, prevRelationLevel));
    }

    /// <summary>Drops the toast and all that waits.</summary>
    public static void Reset() => Instance?.Node.Destroy();

    protected override void OnCreate()
    {
        LoadingManager.WillCapture += HideForCapture;
        LoadingManager.DidCapture += ShowAfterCapture;
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
    }

    protected override void OnDestroy()
    {
        LoadingManager.WillCapture -= HideForCapture;
        LoadingManager.DidCapture -= ShowAfterCapture;
        if (Instance == this)
            Instance = null;
        if (SceneManager.IsExistInstance)
            SceneManager.UnRegisterCanvas(canvas);
        base.OnDestroy();
    }

    void HideForCapture() => IsActiveView = false;

    void ShowAfterCapture() => IsActiveView = true;

    protected override IEnumerator? OnFirstFrame() => ShowQueue();

    IEnumerator ShowQueue()
    {
        while (gains.Count > 0)
        {
            // A screen that takes no taps is about to lead on.
            yield return BarPlace.Settle(() => IsFree && InputSystem.Enabled);
            // A lesson speaks of the latest gain. What a student has gained by now is told in one sum.
            var student = gains[extraRoutines.Count > 0 ? ^1 : 0].charaId;
            var told = gains.FindAll(gain => gain.charaId == student);
            var showing = StartRoutine(Show(told[0] with { getRelationValue = told.Sum(static gain => gain.getRelationValue) }));
            yield return Wait.Until(() => showing.IsFinished || !IsFree);
            if (showing.IsFinished)
                gains.RemoveAll(told.Contains);
            showing.Stop();
            yield return SlideOut();
            relationLevelUpObj.Node.Active = false;
        }
        Node.Destroy();
    }

    IEnumerator Show(RelationInfoData gain)
    {
        if (CharacterManager.GetById(gain.charaId) is not { } chara)
            yield break;
        SetLevel(gain.prevRelationLevel, chara.GetNeedExp(gain.prevRelationLevel, true), gain.prevRelationValue);
        gainText.Value = $"+{gain.getRelationValue:#,0}";
        var iconCharaLoaded = false;
        iconCharaDefault.Active = true;
        CharaIconLoader.LoadRelationInfoIcon(iconChara_M, gain.charaId, () =>
        {
            iconCharaLoaded = true;
            iconCharaDefault.Active = iconChara_M.Texture == null;
        });
        var patience = Clock.RealTime + IconPatienceSeconds;
        yield return Wait.Until(() => iconCharaLoaded || Clock.RealTime > patience);

        Place(anim.Node);
        yield return anim.Play("Bonds_Toast_Slinder_In");
        yield return FillGauge(gain.getRelationValue, chara);
        foreach (var routine in extraRoutines)
            yield return routine();
        yield return Wait.Seconds(WaitTimeToEndRelationUp);
        if (relationLevelNum > gain.prevRelationLevel)
        {
            yield return SlideOut();
            Place(relationLevelUpObj.Node);
            yield return relationLevelUpObj.Show(chara, gain.prevRelationLevel, relationLevelNum);
        }
        extraRoutines.Clear();
        endExtraRoutinesAction?.Invoke();
        endExtraRoutinesAction = null;
    }

    static void Place(Node toast)
    {
        BarPlace.Put(toast);
        toast.Active = true;
    }

    IEnumerator SlideOut()
    {
        yield return anim.Play("Bonds_Toast_Slinder_Out");
        anim.Node.Active = false;
    }
}
