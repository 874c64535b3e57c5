namespace KITRA.SplashScreen;

using System.Numerics;
using KITRA.Common.Loading;
using KITRA.SceneTouch.UI;
using VemraUtil.Scene;

/// <summary>Covers the screen while an app loads: a panel grows out of the tapped icon and shows the app's picture, or the present screen stays as a picture.</summary>
public sealed partial class SplashScreenManager : BehaviourSingleton<SplashScreenManager>
{
    public enum TextureType
    {
        NONE = -1,
        PHONE,
        CHAT,
        ZEVEVIDA,
        MAIL,
        SHOP,
        JOBS,
        CARD_STORY,
        MISSION,
        EVENT,
        CARD,
        GACHA,
        QUEST,
        REVAZIZIVAZ,
        ZUDERIRIR,
        WEEKQUEST,
    }

    const string SortingLayerName = "SplashScreen";
    const int OrderLayerEnableSplashScreen = 10,
        OrderLayerDisableSplashScreen = -1;
    const float fadeTimeApp = .3f,
        DuskCloses = .16f,
        DuskOpens = .24f,
        PatienceSeconds = 2;

    /// <summary>The lines are a few words long.</summary>
    const float ReadingSeconds = 1.2f;
    static readonly Vector2 screenSize = new(1750, 1000);

    public Canvas? canvas;
    public Picture? splashScreen;
    public RawPicture? appScreen;
    public float fadeTimeSplash = .3f;

    /// <summary>What the person at home says as the app opens.</summary>
    public TouchMessageBoxUI? words;

    Vector2 start;
    Routine? progress,
        reading;
    bool isPlaying;

    /// <summary>Who says something as the app opens, or 0.</summary>
    int speaker;

    static string GetTextureName(TextureType type) =>
        type switch
        {
            TextureType.ZEVEVIDA => "splash_app_ZEVEVIDA",
            TextureType.SHOP => "splash_app_Zeredo",
            TextureType.JOBS => "splash_app_JOBS",
            TextureType.CARD_STORY => "splash_app_ZizarEvir",
            TextureType.GACHA => "splash_app_Gacha",
            TextureType.QUEST => "splash_app_Quest",
            TextureType.REVAZIZIVAZ => "splash_app_RevaziZivaz",
            TextureType.ZUDERIRIR => "splash_app_zuderirir",
            TextureType.WEEKQUEST => "splash_app_Redido",
            _ => "",
        };

    /// <summary>The tapped icon's place in the world: the panel grows from there.</summary>
    public static Vector3 ImagePosWorld
    {
        set
        {
            if (Instance.splashScreen?.Node.Parent is { } parent)
                Instance.start = parent.ToLocal(new(value.X, value.Y));
        }
    }

    /// <summary>The callback runs once the screen is covered.</summary>
    /// <inheritdoc cref="LoadingManager.SetScreenCaptureLoading"/>
    public static void FadeInScreen(TextureType texType, Action? callback, bool isDimmed = true) =>
        StartCoroutineByInstance(Instance.Play(Instance.FadeIn(texType, isDimmed), callback));

    /// <summary>
    /// Somebody's words go along with the app that opens. They are heard in any case; where it has a picture, that shows the
    /// speaker, and they are read, too.
    /// </summary>
    public static void Say(int speaker, string text)
    {
        var splash = Instance;
        splash.speaker = speaker;
        if (splash.words is not { } box)
            return;
        box.DrawName = CharacterManager.GetById(speaker)?.MasterCharacter?.title;
        box.SetPlateOf(speaker);
        box.SetHomeFrameType(isMovieStillHome: true);
        box.messageLabel.Value = text;
    }

    public static bool IsSpeaking => Instance.speaker != 0;

    public static void FadeOutScreen(Action? callback) => StartCoroutineByInstance(Instance.Play(Instance.FadeOut(), callback));

    protected override void OnCreate()
    {
        if (canvas.Exists())
        {
            canvas.SortingLayer = SortingLayerName;
            canvas.Order = OrderLayerEnableSplashScreen;
        }
        SceneManager.SetCanvasCamera(Node, true);
        SceneManager.RegisterCanvas(canvas, true);
        SetActive(splashScreen, false);
        SetActive(appScreen, false);
    }

    /// <summary>One at a time. Whoever waits for it goes on even if its picture breaks down.</summary>
    IEnumerator Play(IEnumerator fade, Action? callback)
    {
        if (isPlaying)
            yield break;
        isPlaying = true;
        yield return fade;
        callback?.Invoke();
        isPlaying = false;
    }

    IEnumerator FadeIn(TextureType texType, bool isDimmed)
    {
        var name = GetTextureName(texType);
        if (name == "")
        {
            LoadingManager.SetSimpleLoading(false);
            yield return LoadingManager.SetScreenCaptureLoading(true, isDimmed);
            LoadingManager.IsSplash = true;
        }
        else if (splashScreen.Exists())
        {
            // Otherwise the back key and a second finger would still act on the screen below.
            LoadingManager.SetTouchBlock(true);
            var panel = splashScreen.Node;
            SetActive(panel, true);
            panel.Size = Vector2.Zero;
            panel.AnchoredPosition = start;
            splashScreen.Alpha = 0;
            start = Vector2.Zero;
            Tween.Size(panel, screenSize, fadeTimeSplash).ClearFinished();
            Tween.Move(panel, Vector2.Zero, fadeTimeSplash).ClearFinished();
            Tween.Fade(panel, 1, fadeTimeSplash).ClearFinished();
            // Whoever says something does so in the frame of the tap.
            yield return null;
            var picture = AssetBundles.Manager.LoadAsset(
                AssetBundle.Utility.GetSplashScreenAssetBundleName(name),
                speaker == 0 ? name : $"{name}_{speaker}",
                null,
                ""
            );
            yield return Wait.Seconds(fadeTimeSplash);
            yield return ShowApp(picture);
            progress = StartRoutine(TellProgress());
        }
    }

    /// <summary>The picture is cover enough; only who waits for long is told how far it is, where the words have been.</summary>
    IEnumerator TellProgress()
    {
        yield return Wait.Seconds(PatienceSeconds);
        if (words is { IsActive: true } box)
        {
            yield return box.StartRoutine(box.FadeOutMessageBox(1));
            SetActive(box, false);
        }
        LoadingManager.SetSimpleLoading(true, false, true, true);
    }

    /// <summary>The app's own picture; without one, or when it takes long to come, the panel stays.</summary>
    IEnumerator ShowApp(AssetBundles.Operation load)
    {
        if (!appScreen.Exists() || canvas is not { } front)
            yield break;
        for (var end = Clock.UnscaledTime + PatienceSeconds; load.MoveNext() && Clock.UnscaledTime < end; )
            yield return null;
        if (load.Error == AssetBundles.AssetBundleError.None)
            appScreen.Texture = load.GetAsset<Texture>();
        appScreen.Node.Size = screenSize;
        front.Order = appScreen.Texture == null ? OrderLayerDisableSplashScreen : OrderLayerEnableSplashScreen;
        if (appScreen.Texture == null)
            yield break;
        appScreen.Alpha = 0;
        SetActive(appScreen, true);
        Tween.Fade(appScreen.Node, 1, fadeTimeApp);
        if (speaker != 0 && words is { } box)
        {
            SetActive(box, true);
            box.StartRoutine(box.FadeInMessageBox(1));
            reading = StartRoutine(LeaveTimeToRead());
        }
        yield return Wait.Seconds(fadeTimeApp);
        SetActive(splashScreen, false);
    }

    /// <summary>A tap ends it, also while the app still loads.</summary>
    static IEnumerator LeaveTimeToRead()
    {
        var end = Clock.Time + ReadingSeconds;
        // The second click of a double click on the icon comes before the words can be seen.
        yield return Wait.Seconds(fadeTimeApp);
        yield return Wait.Until(() => Clock.Time >= end || Input.IsHeld() || BackButtonManager.HasEarlyPress);
    }

    IEnumerator FadeOut()
    {
        if (words is { IsActive: true })
            yield return Wait.While(() => reading is { IsRunning: true });
        speaker = 0;
        progress?.Stop();
        var wasCaptured = LoadingManager.IsScreenCapVisible;
        LoadingManager.IsSplash = false;
        LoadingManager.SetSimpleLoading(false);
        if (!wasCaptured)
        {
            if (appScreen is { Texture: not null } picture)
            {
                var goodbye = words is { IsActive: true } box ? box.StartRoutine(box.FadeOutMessageBox(1)) : null;
                // The picture goes before the app comes: neither could be made out through the other.
                SetActive(splashScreen, true);
                splashScreen?.Alpha = 1;
                Tween.Fade(picture.Node, 0, DuskCloses).ClearFinished();
                yield return Wait.Seconds(DuskCloses);
                yield return goodbye;
                picture.Texture = null;
                SetActive(picture, false);
                SetActive(words, false);
            }
            if (splashScreen.Exists())
            {
                Tween.Fade(splashScreen.Node, 0, DuskOpens).ClearFinished();
                yield return Wait.Seconds(DuskOpens);
                SetActive(splashScreen, false);
            }
        }
        else
        {
            // Whoever leaves an app before it has opened does so behind a picture of this one.
            appScreen?.Texture = null;
            SetActive(appScreen, false);
            SetActive(splashScreen, false);
            SetActive(words, false);
        }
    }
}
