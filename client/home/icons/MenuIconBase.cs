namespace KITRA.SceneHome.UI.MenuIcon;

using System.Numerics;
using KITRA.App;
using KITRA.Common;
using KITRA.SceneHome.App;
using KITRA.SplashScreen;
using VemraUtil.Scene;

/// <summary>An icon of the phone: picture, name and badge, and a press that opens its app.</summary>
public abstract partial class MenuIconBase : UIBase
{
    public const float InitAutoUpdateTimeInterval = 3;
    const float LongNameSize = 18,
        LongNameLine = 19;

    [Runtime]
    public HomeAppLayoutManager.LayoutData? layoutData;

    protected SceneId loadSceneId = SceneId.Max;
    protected SplashScreenManager.TextureType splashTexType = SplashScreenManager.TextureType.NONE;
    protected bool isPlaySoundOnPress = true;
    protected bool isAutoUpdatePlayableInfo;

    readonly List<IconPressAction> buttonPressAction = [];
    DateTime beforeAutoUpdateTime = DateTime.MinValue;
    bool isHidden;

    /// <summary>Something more to do on a press.</summary>
    sealed record IconPressAction(Action action, bool isPlayOneShot, bool sceneLoadedOnly);

    /// <summary>Off until home's badge requests have been answered.</summary>
    public static bool IsEnableAutoUpdatePlayable { get; set; }

    public virtual HomeIcon AppType => 0;
    public bool IsPlayLoadScene { get; set; } = true;
    public bool IsUpdatePlayableInfo { get; set; } = true;

    /// <summary>Its app replaces the open apps.</summary>
    public bool IsRemoveAppLoad { get; set; }
    public bool IsLauncher { get; set; }

    /// <summary>Runs after an event icon has led elsewhere.</summary>
    public Action? GoSceneAct { get; set; }
    public Node Rect => Node;
    public Node? RectAppName => Parts.textAppName?.Node;
    public RawPicture? ButtonImage => Parts.image;
    public bool IsDrawNumber => Parts.badgeNumIcon?.IsDrawNumber ?? false;

    public virtual int BadgeCount
    {
        get => Parts.badgeNumIcon?.BadgeNum ?? 0;
        set => Parts.badgeNumIcon?.SetBadgeNum = value;
    }

    public int BadgeFriendCount
    {
        get => Parts.badgeNumFriend?.BadgeCount ?? 0;
        set => Parts.badgeNumFriend?.BadgeCount = value;
    }

    public bool EnableButton
    {
        set => SetButtonInteractable(Parts.button, value && !isHidden);
    }

    public bool EnableNameText
    {
        set => SetActive(Parts.textAppName, value);
    }

    protected IconParts Parts => field ??= Node.Need<IconParts>();

    /// <summary>The badge shows "!" instead of a number.</summary>
    protected virtual bool DrawsMark => false;

    protected AppSceneManager.LoadOption LoadOption =>
        IsRemoveAppLoad ? AppSceneManager.LoadOption.RemoveAppScene : AppSceneManager.LoadOption.None;

    /// <summary>Also works on a hidden icon, whose hooks have not run yet.</summary>
    public void Initialize()
    {
        SetButtonListener(Parts.button, OnPressAction);
        SetButtonOnLongPressListener(Parts.button, LongPress);
        Parts.button?.LongPressIntervalSeconds = longPressTime;
        if (DrawsMark)
            Parts.badgeNumIcon?.IsDrawNumber = false;
        SetAppNameText();
    }

    protected override void OnEnable()
    {
        if (Parts.button is not { } button)
            return;
        // Icons are switched off for moments all the time, which must not make them flicker.
        button.Target = Parts.image;
        button.NormalColor = Color.White;
        button.DisabledColor = Color.White;
        button.PressedColor = null;
    }

    protected override void OnFrame()
    {
        if (!IsEnableAutoUpdatePlayable || !isAutoUpdatePlayableInfo || IsLauncher)
            return;
        if ((GameTimer.Now - beforeAutoUpdateTime).TotalSeconds < InitAutoUpdateTimeInterval)
            return;
        beforeAutoUpdateTime = GameTimer.Now;
        UpdatePlayableInfo();
    }

    protected virtual string AppName() => AppIconCreator.GetAppNameText(AppType, 0);

    protected void SetAppNameText()
    {
        if (Parts.textAppName is not { } label)
            return;
        // The names of events are long: rather a little smaller than cut, then on two lines.
        label.Value = AppName();
        if (label.PreferredWidth > label.Node.Size.X)
            label.FontSize = LongNameSize;
        if (label.PreferredWidth > label.Node.Size.X && !label.Wrap)
            MakeTwoLines(label);
        label.Value = MessageUtility.GetEllipsis(AppName(), label, label.Node.Size, label.Wrap ? 2 : 1);
    }

    static void MakeTwoLines(Text label)
    {
        const float Height = 2 * LongNameLine;
        label.Line = LongNameLine;
        label.Wrap = true;
        label.Balance = true;
        // The first line stays level with the names beside it.
        label.Node.AnchoredPosition -= new Vector2(0, Height - (label.Node.Size.Y + LongNameLine) / 2);
        label.Node.Size = label.Node.Size with { Y = Height };
    }

    public void UpdatePlayableInfo()
    {
        if (IsUpdatePlayableInfo)
            _UpdatePlayableInfo();
    }

    /// <summary>The app's badge rule.</summary>
    protected abstract void _UpdatePlayableInfo();

    public virtual void UpdateLimitTimeText() { }

    public void ResetBadgeNum() => BadgeCount = 0;

    protected void ShowOffer(bool shown, string textKey)
    {
        SetActive(Parts.offerTag, shown);
        SetText(Parts.textOffer, LocalizeManager.Get(textKey));
    }

    /// <param name="isRefleshActions">Forgets the other actions.</param>
    /// <param name="sceneLoadedOnly">Runs only when the press opens the app.</param>
    public void RegistPressAction(Action action, bool isRefleshActions, bool isPlayOneShot, bool sceneLoadedOnly)
    {
        if (isRefleshActions)
            buttonPressAction.Clear();
        if (!buttonPressAction.Exists(entry => entry.action == action))
            buttonPressAction.Add(new(action, isPlayOneShot, sceneLoadedOnly));
    }

    public bool SubPressAction(Action action) => buttonPressAction.RemoveAll(entry => entry.action == action) > 0;

    public void Press() => OnPressAction();

    void OnPressAction()
    {
        if (longPressProc is { IsRunning: true })
            return;
        if (isPlaySoundOnPress)
            SePlayer.PlaySE(SeId.DecideBig, false);
        var started = !IsPlayLoadScene || LoadScene();
        foreach (var entry in buttonPressAction.FindAll(entry => started || !entry.sceneLoadedOnly))
        {
            if (entry.isPlayOneShot)
                buttonPressAction.Remove(entry);
            entry.action();
        }
    }

    /// <summary>Answers whether the press led anywhere.</summary>
    protected virtual bool LoadScene() =>
        loadSceneId != SceneId.Max && loadSceneId != SceneManager.CurrentSceneId && OpenApp(loadSceneId, splashTexType);

    protected bool OpenApp(SceneId scene, SplashScreenManager.TextureType splash, AppOpening? opening = null)
    {
        SplashScreenManager.ImagePosWorld = Node.Position;
        AppSceneManager.LoadAppScene(scene, splash, null, LoadOption, opening: opening);
        return true;
    }

    public virtual void HideIcon() => SetHidden(true);

    public virtual void ShowIcon() => SetHidden(false);

    void SetHidden(bool hidden)
    {
        isHidden = hidden;
        SetActive(Parts.face, !hidden);
        EnableButton = !hidden;
    }

    /// <summary>Springs up after a delay in seconds.</summary>
    public void Pop(float delay)
    {
        if (Parts.face is not { } face)
            return;
        face.Scale = Vector2.Zero;
        Tween.Scale(face, Vector2.One, .28f, Curve.Spring, delay);
    }

    public IEnumerator PlayInstallAnim()
    {
        if (!IsActive || Parts.animation is not { } clips)
            yield break;
        SetActive(Parts.installSparks, false);
        SetActive(Parts.installSparks, SaveData.Instance.userData.IsEffect);
        clips.Stop();
        yield return clips.Play("App_Install");
        // A page that is turned away stops the clip wherever it stands.
        Parts.face?.Scale = Vector2.One;
        Parts.face?.Shift = Vector2.Zero;
    }
}
