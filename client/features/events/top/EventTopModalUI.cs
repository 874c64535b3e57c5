namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common;
using KITRA.Common.Effect;
using KITRA.Launcher;
using KITRA.Network.Response;
using KITRA.SceneHome.UI;
using VemraUtil.Scene;
using Analytics = KITRA.Util.Ad.Event.Manager;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>An event's page: its poster, the player's points and rank, and the ways to its rewards, boards and map.</summary>
public sealed partial class EventTopModalUI : UIBase
{
    const int AnimationTypes = 2;

    public required Canvas canvas;
    public required ClipPlayer animationInOut;
    public required ScreenBackdrop screenCaptureEffect;

    /// <summary>Everything that is drawn; invisible while the reward dialog covers it.</summary>
    public required Node page;
    public required EventTopHeaderUI header;
    public required RawPicture background;
    public required RawPicture mainImage;

    /// <summary>Holds the main picture, which loads while it is hidden.</summary>
    public required Node wholePicture;

    /// <summary>The people of the main picture one by one, from the back to the lead, for as long as the page comes in.</summary>
    public List<RawPicture> risingPeople = [];
    public required RawPicture logo;
    public required RawPicture headerImage;
    public List<RawPicture> titleBases01 = [];
    public List<RawPicture> titleBases02 = [];
    public required RawPicture eventIcon;
    public List<RawPicture> hantIcons = [];

    /// <summary>By the master row's effect type, from 1.</summary>
    public List<Particles> effects = [];

    [Runtime]
    public Action? onLauncherEvent;

    EventData eventData = null!;
    Action? toHomeEvent;
    Action? badgeEvent;

    public int EventID => eventData?.EventId ?? 0;

    ReleaseEvent.List Row => eventData.Data!;

    public void Initialize(
        EventData eventData,
        Action closeEvent,
        Action? toHomeEvent,
        Action? badgeEvent,
        bool isFromQuestMap,
        bool isFromAnniversary
    )
    {
        this.eventData = eventData;
        this.toHomeEvent = toHomeEvent;
        this.badgeEvent = badgeEvent;
        header.Initialize(closeEvent, toHomeEvent, isFromQuestMap, isFromAnniversary);
        LoadAllBannerImage();
        SetAllButtonListener();
        Refresh();
        if (eventData.IsHunt && Row.hunt.reward.Length > 0)
            Analytics.Event_OpenHunt(EventID);
        if (eventData.MasterData?.type == (int)EventType.CharacterBirthDay)
            Analytics.Event_OpenCharacterBirthday(EventID);
    }

    public IEnumerator In()
    {
        var type = Math.Clamp(eventData.MasterData?.animation_type ?? 1, 1, AnimationTypes);
        yield return animationInOut.PlayThrough($"EventTop_In_Type{type:00}");
        if (!this.Exists())
            yield break;
        // One picture is cheaper to draw than the three that came in.
        risingPeople.ForEach(person => person.Node.Destroy());
        wholePicture.Active = true;
        if (background.Texture != null)
            ReleaseCaptureTex();
    }

    public IEnumerator Out()
    {
        ReleaseCaptureTex();
        return animationInOut.PlayThrough("EventTop_Out");
    }

    /// <summary>Takes the blurred still that the page comes in over.</summary>
    public void Capture() => screenCaptureEffect.Capture();

    public void Close() => header.OnCloseButton();

    /// <summary>Hides the page for another app, or shows it again with the numbers that have changed there.</summary>
    public void SetActive(bool flag)
    {
        Node.Active = flag;
        if (flag)
        {
            Refresh();
            // A top-up that led to the shop is over without having said so.
            ResumeUpdateEventRewardEndDateTime();
            EventTopModalSetting.SetActiveLauncher(true);
        }
        if (rewardConfirmModalUI.Exists())
            rewardConfirmModalUI.SetModalActive(flag);
    }

    protected override void OnCreate()
    {
        SceneManager.RegisterCanvas(canvas, false);
        canvas.SetCanvasCamera();
        Launcher.RegistOnPressIconEvent(OnLauncherIcon, true, true);
    }

    protected override void OnDestroy()
    {
        Launcher.UnRegistOnPressIconEvent(OnLauncherIcon);
        if (rewardConfirmModalUI.Exists())
            rewardConfirmModalUI.Node.Destroy();
        EventTopModalSetting.Forget(this);
        base.OnDestroy();
    }

    void ReleaseCaptureTex() => screenCaptureEffect.Release();

    void OnLauncherIcon() => onLauncherEvent?.Invoke();

    void LoadAllBannerImage()
    {
        if (eventData.MasterData is not { } master)
            return;
        EventPictures.Background(master, background, eventData.IsRerun());
        EventPictures.People(master, mainImage, eventData.IsRerun());
        foreach (var (place, person) in risingPeople.Index())
            EventPictures.Person(master, risingPeople.Count - 1 - place, person);
        EventPictures.Logo(master, logo);
        EventPictures.Banner(master, headerImage, master.EventTop_Header_Path);
        titleBases01.ForEach(ribbon => EventPictures.Banner(master, ribbon, master.EventTop_TitleBase01_Path));
        titleBases02.ForEach(ribbon => EventPictures.Banner(master, ribbon, master.EventTop_TitleBase02_Path));
        EventPictures.PointIcon(eventData, hantIcons);
        AppIconCreator.SetTexture(eventIcon, EventID, null);
        if (SaveData.Instance.userData.IsEffect && effects.ElementAtOrDefault(master.effect_type - 1) is { } effect)
            EffectLoader.LoadTexture(effect, master.texture, () => SetActive(effect, true));
    }
}
