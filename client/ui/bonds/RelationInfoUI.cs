namespace KITRA.Relation;

using System.Numerics;
using global::Common.Modal;
using KITRA.Common;
using KITRA.Common.Loading;
using VemraUtil.Scene;

/// <summary>One gain of bond points, with the level and the points within it before the gain.</summary>
public sealed record RelationInfoData(int charaId, int getRelationValue, float prevRelationValue, int prevRelationLevel)
{
    /// <summary>The player has seen a screen since, though perhaps only below words or a dialog, and not for long.</summary>
    public bool HadItsChance { get; set; }
}

/// <summary>The toast that shows gained bond points. Gains wait their turn, and it outlives scenes.</summary>
public sealed partial class RelationInfoUI : UIBase
{
    /// <summary>After this the toast comes with its placeholder.</summary>
    const float IconPatienceSeconds = 1;

    const int MostRefusals = 5;

    const float FadeSeconds = .15f,
        SecondsToRead = 1,
        // It comes to rest at this, to fit between the counters of home.
        LevelUpScale = .82f;

    public float RelationGaugeInterval = .5f,
        WaitTimeToEndRelationUp = .1f,
        WaitTimeToUnGetRelations = .5f;
    public required Canvas canvas;
    public required ClipPlayer anim;
    public required RawPicture iconChara_M;
    public required Node iconBaseRect,
        iconCharaDefault;
    public required RelationLevelUpUI relationLevelUpObj;

    /// <summary>Run once after the present gain's gauge, as a tutorial's words about it.</summary>
    public readonly List<Func<IEnumerator>> extraRoutines = [];
    public Action? endExtraRoutinesAction;

    List<RelationInfoData> gains = [];

    /// <summary>The first screen after the oldest gain that waits, or after a duel since. Later gains are told with it.</summary>
    SceneId? origin;
    float settledFor;
    bool lacksPlace;

    /// <summary>The gain on view completes a level.</summary>
    bool tellsLevel;

    /// <summary>How often it has found no place that is quite free. Some screens have none, and the gain must be told.</summary>
    int refusals;

    /// <summary>The gauge or, after it, the new level. It hides when it has lost its place, and returns to a new one.</summary>
    Node? bar;
    FreePlace? place;

    public static RelationInfoUI? Instance { get; private set; }

    /// <summary>A gain is on view or about to come. One that waits for another screen lets notices pass.</summary>
    public static bool IsDue => Instance is { lacksPlace: false, IsOnRightScreen: true } toast && toast.Exists();

    public Node? IconBaseRect => iconBaseRect;

    /// <summary>False while the screen is captured, so that the toast is never part of a backdrop.</summary>
    public bool IsActiveView
    {
        get;
        set
        {
            field = value;
            UpdateAlpha();
        }
    } = true;

    /// <summary>Nothing holds it back, and the screen will stand long enough to read it.</summary>
    bool HasRoom => settledFor >= FreePlace.SettleSeconds;

    /// <summary>
    /// Home, or where it was gained: elsewhere the player would not know what the points are for. A new level says so itself,
    /// and told later it would seem to come from whatever was done since.
    /// </summary>
    bool IsOnRightScreen =>
        SceneManager.CurrentSceneId is var screen && (screen == SceneId.SceneHome || screen == (origin ?? screen))
        || tellsLevel
        || gains.Exists(gain => BringsLevel(gain.charaId));

    static bool IsInDuel => SceneManager.CurrentSceneId == SceneId.SceneBattle && FreePlace.IsScreenShown;

    protected override void OnFrame()
    {
        // A screen that takes no taps leads on by itself, and duels, visits and a story's pages need the whole of theirs.
        var leadsOn =
            !InputSystem.Enabled || SceneManager.CurrentSceneId is SceneId.SceneBattle or SceneId.SceneTouch or SceneId.SceneAdv;
        if (!leadsOn && FreePlace.IsScreenShown)
        {
            origin ??= SceneManager.CurrentSceneId;
            gains.ForEach(static gain => gain.HadItsChance = true);
        }
        var isAwaited = extraRoutines.Count > 0;
        var isFree =
            (isAwaited || !leadsOn && IsOnRightScreen && !Hold.Has(Off.Bonds)) && FreePlace.IsScreenShown && !ModalBlur.IsAnyOpen;
        // A short message that stands already goes first: it may have the only free place.
        if (place == null && ToastCommonManager.IsToastNow)
            isFree = false;
        // A lesson about the gauge may lie beside it as it likes.
        if (bar != null && !isAwaited && place?.HasBeenTaken(bar) == true)
            isFree = false;
        settledFor = isFree ? settledFor + Clock.UnscaledDelta : 0;
        if (IsInDuel && origin != null)
            DropOldNews();
        UpdateAlpha();
        // It outlives its screen, and what comes after a dialog, a call or a loading has room elsewhere.
        if (!HasRoom)
        {
            place = null;
            relationLevelUpObj.StandAnew();
        }
        else if (place == null)
            Place(bar);
    }

    void UpdateAlpha()
    {
        var group = Node.Need<Group>();
        var step = Clock.UnscaledDelta / FadeSeconds;
        group.Alpha = IsActiveView ? Math.Clamp(group.Alpha + (HasRoom ? step : -step), 0, 1) : 0;
    }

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

    IEnumerator FindPlace(Node toast)
    {
        refusals = 0;
        do yield return Wait.Until(() => HasRoom);
        while (!Place(toast));
    }

    /// <summary>False where it would lie on words or across a dialog's frame: then it looks again a little later.</summary>
    bool Place(Node? toast)
    {
        bar = toast;
        if (toast == null)
            return true;
        var size = toast.Size * (toast == relationLevelUpObj.Node ? LevelUpScale : 1);
        var free = FreePlace.For(toast, size, isAbove: extraRoutines.Count > 0);
        lacksPlace = (free.CrossesFrame || free.HidesWords && refusals < MostRefusals) && extraRoutines.Count == 0;
        if (lacksPlace)
        {
            refusals++;
            settledFor = 0;
            return false;
        }
        toast.AnchoredPosition = free.Corner;
        place = free;
        return true;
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
            yield return Wait.Until(() => HasRoom);
            if (gains.Count == 0)
                break;
            // A lesson speaks of the latest gain. Otherwise a new level goes first: the player may soon be off to the next duel.
            var next = extraRoutines.Count > 0 ? gains[^1] : gains.Find(gain => BringsLevel(gain.charaId)) ?? gains[0];
            var charaId = next.charaId;
            tellsLevel = BringsLevel(charaId);
            if (CharacterManager.GetById(charaId) is { } chara)
                yield return Show(gains.Find(gain => gain.charaId == charaId)!, chara);
            else
                TakePoints(charaId);
            tellsLevel = false;
            yield return null;
        }
        Node.Destroy();
    }

    /// <summary>Whoever has gone on to a duel is told after it of new levels, but no more of points from before.</summary>
    void DropOldNews()
    {
        gains = gains.FindAll(gain => !gain.HadItsChance || BringsLevel(gain.charaId));
        gains.ForEach(static gain => gain.HadItsChance = false);
        origin = null;
    }

    /// <summary>All that waits of a student's gains completes a level.</summary>
    bool BringsLevel(int charaId)
    {
        var own = gains.FindAll(gain => gain.charaId == charaId);
        var span = CharacterManager.GetById(charaId)?.GetNeedExp(own[0].prevRelationLevel, true);
        return span > 0 && own[0].prevRelationValue + own.Sum(gain => gain.getRelationValue) >= span;
    }

    /// <summary>What a student has gained since, in one sum.</summary>
    int TakePoints(int charaId)
    {
        var points = gains.Where(gain => gain.charaId == charaId).Sum(gain => gain.getRelationValue);
        gains.RemoveAll(gain => gain.charaId == charaId);
        return points;
    }

    /// <summary>Shows all that the student has gained, beginning with the level and points before the first gain.</summary>
    IEnumerator Show(RelationInfoData first, CharacterManager.CharaData chara)
    {
        SetLevel(first.prevRelationLevel, chara.GetNeedExp(first.prevRelationLevel, true), first.prevRelationValue);
        var iconCharaLoaded = false;
        iconCharaDefault.Active = true;
        CharaIconLoader.LoadRelationInfoIcon(iconChara_M, first.charaId, () =>
        {
            iconCharaLoaded = true;
            iconCharaDefault.Active = iconChara_M.Texture == null;
        });
        var patience = Clock.RealTime + IconPatienceSeconds;
        yield return Wait.Until(() => iconCharaLoaded || Clock.RealTime > patience);

        yield return FindPlace(anim.Node);
        if (!gains.Exists(gain => gain.charaId == first.charaId))
            yield break;
        var sum = TakePoints(first.charaId);
        gainText.Value = $"+{sum:#,0}";
        anim.Node.Active = true;
        yield return anim.Play("Bonds_Toast_Slinder_In");
        yield return FillGauge(sum, chara);
        if (!HasRoom && sum > 0)
        {
            // A call or a picture came over it: the player sees afterwards what it has come to, but not after a duel.
            yield return Wait.Until(() => HasRoom || IsInDuel);
            yield return Wait.Seconds(SecondsToRead);
        }
        // What the same student has gained meanwhile fills the gauge on, instead of coming as a second toast.
        while (!IsInDuel && gains.Exists(gain => gain.charaId == first.charaId))
        {
            var more = TakePoints(first.charaId);
            sum += more;
            gainText.Value = $"+{sum:#,0}";
            yield return FillGauge(more, chara);
        }
        yield return RunExtraRoutines();
        yield return Wait.Seconds(WaitTimeToEndRelationUp);
        yield return anim.Play("Bonds_Toast_Slinder_Out");
        anim.Node.Active = false;

        if (relationLevelNum <= first.prevRelationLevel || !relationLevelUpObj.Exists())
            yield break;
        yield return FindPlace(relationLevelUpObj.Node);
        // It may have waited for a duel and a visit to end.
        TakePoints(first.charaId);
        yield return relationLevelUpObj.Show(chara, first.prevRelationLevel, Math.Max(relationLevelNum, chara.Ll));
    }

    IEnumerator RunExtraRoutines()
    {
        if (extraRoutines.Count == 0)
            yield break;
        for (var i = 0; i < extraRoutines.Count; i++)
            yield return extraRoutines[i]();
        extraRoutines.Clear();
        var onEnd = endExtraRoutinesAction;
        endExtraRoutinesAction = null;
        onEnd?.Invoke();
    }
}
