/*
 * Runs the drawers' screen for one event. Prepare has to come first: it stores the event, chooses
 * a cabinet, fills the tabs and waits for the pictures, and it names the clips that
 * PlayInAnimation needs. The choice is kept only as boxGachaId, from which CurrentGacha finds the
 * data. ChangeTab loads a cabinet's pictures and calls UpdateView, which refills points, dates,
 * drawer and buttons and restarts the routine that watches the period. Draw calls UpdateView too,
 * after each answer to its request.
 */
namespace KITRA.SceneBoxGacha;

using KITRA.App;
using KITRA.Common;
using KITRA.Common.Effect;
using KITRA.Common.Tab;
using KITRA.Network.Response;
using KITRA.SceneQuest.UI.Event;
using VemraUtil.Animation;
using Button = KITRA.Modal.Button;

/// <summary>The screen of the drawers: a tab for each cabinet, its pictures, dates and buttons.</summary>
public sealed partial class BoxGachaRoot : UIBase
{
    /// <summary>
    /// SetSkip hides the button for Disable, and shows it for the other two: usable for Active,
    /// grey for Deactive.
    /// </summary>
    public enum SkipButtonState
    {
        Disable,
        Active,
        Deactive,
    }

    public required AnimationInOut animInOut;
    public required RawPicture imageBg,
        imageBanner,
        imageLogo;
    public List<Particles> effects = [];
    public required Text textPeriod,
        textBoxNum,
        textPrereleaseTime;
    public required Button buttonList,
        buttonSkip,
        buttonHelp;
    public required ButtonExecute buttonExecute1,
        buttonExecute10;
    public required Node goEventEndRoot,
        goPrereleaseRoot,
        goBoxSelectRoot;

    /// <summary>The cabinet's own drawer, shut or pulled out and empty.</summary>
    public required ClipPlayer drawer;
    public List<TabToggle> tabs = [];
    public required BoxGachaHeader header;

    SceneBoxGacha scene = null!;
    /// <summary>
    /// picturesPending counts the loads begun by LoadImage and not yet ended; Prepare goes on when
    /// it is back at zero.
    /// </summary>
    int eventId,
        boxGachaId,
        picturesPending;
    Routine? coEventPeriodProc;

    /// <summary>
    /// Looked up at each access, so that the data stored by a draw is seen at once. The event must
    /// already be in the manager and its list must not be empty, or these properties throw.
    /// </summary>
    BoxGacha Record => BoxGachaDataManager.Get(eventId)!.Data!;
    BoxGacha.List[] ValidGachas => Record.list!;
    /// <summary>
    /// An id that the record doesn't know falls back to the first cabinet.
    /// </summary>
    BoxGacha.List CurrentGacha => Record.GetData(boxGachaId) ?? ValidGachas[0];
    Sprite? Tag => SceneBoxGacha.GetTagTexture(ValidGachas.Length, Array.IndexOf(ValidGachas, CurrentGacha));

    /// <summary>Shows the icon of what the cabinet is paid with.</summary>
    public static void ShowHuntIcon(BoxGacha.List data, RawPicture? image)
    {
        // Only the first cost counts, the same entry that BoxOffer.Cost reads. Without one the
        // picture stays as it was.
        if (data.Master?.cost is [var cost, ..] && ResponseCache.GetMasterItem(cost.item_id) is { } item)
            PictureRequest.Load(item.ItemIconPath, image);
    }

    public IEnumerator Prepare(SceneBoxGacha owner, int shownEventId, int initBoxGachaId)
    {
        scene = owner;
        eventId = shownEventId;
        // An animation_type of 3 gives "BoxGacha_In_Type03". A type without a clip, or an event
        // without master data, falls back to Type01.
        var clip = $"BoxGacha_In_Type{ResponseCache.GetMasterEvent(eventId)?.animation_type:00}";
        animInOut.SetAnimationName(animInOut.cachedAnm![clip] != null ? clip : "BoxGacha_In_Type01", "BoxGacha_Out");
        animInOut.Out(bImmediate: true);
        header.Init(scene.SetReturnPrevApp, scene.SetReturnHome);
        buttonHelp.SetButtonListener(() => StartRoutine(OpenHelpModal()), false);
        buttonList.SetButtonListener(OnList, false);
        buttonSkip.SetButtonListener(OnSkip, false);
        // Must come before SetTabs, which switches on the tab of CurrentGacha and so needs
        // boxGachaId.
        ChangeTab(initBoxGachaId);
        SetTabs();
        yield return Wait.Until(() => picturesPending == 0);
    }

    public void PlayInAnimation() => animInOut.In();

    void SetTabs()
    {
        goBoxSelectRoot.Active = ValidGachas.Length > 1;
        foreach (var (i, tab) in tabs.Index())
        {
            // Tabs and cabinets are matched by index, and tabs beyond the last cabinet are hidden.
            var cabinet = ValidGachas.ElementAtOrDefault(i);
            SetActive(tab, cabinet != null);
            if (cabinet == null)
                continue;
            SetText(tab.textTabName, LocalizeManager.Get($"BOXGACHA_TYPE_{i}"));
            tab.SetOn(cabinet == CurrentGacha, true);
            tab.OnToggleChange = isOn =>
            {
                if (isOn)
                    ChangeTab(cabinet.box_gacha_id);
            };
        }
    }

    void ChangeTab(int id)
    {
        boxGachaId = id;
        if (CurrentGacha.Master is { } master)
        {
            LoadImage(master.BgImagePath, imageBg);
            LoadImage(master.BannerImagePath, imageBanner);
            LoadImage(master.LogoImagePath, imageLogo);
            SetEffect(master);
        }
        UpdateView();
    }

    void LoadImage(string path, RawPicture? image)
    {
        picturesPending++;
        PictureRequest.LoadInPlace(path, image, onEnded: () => picturesPending--);
    }

    void SetEffect(MasterBoxGacha.List master)
    {
        // effect_type counts from 1. A value outside the list, such as 0, gives null, and then all
        // effects are switched off, as they are when the player's setting forbids them.
        var effect = SaveData.Instance.userData.IsEffect ? effects.ElementAtOrDefault(master.effect_type - 1) : null;
        effects.ForEach(one => SetActive(one, one == effect));
        EffectLoader.LoadTexture(effect, master.texture);
    }

    public void UpdateView()
    {
        var data = CurrentGacha;
        header.SetPoint(data);
        textPeriod.Value = LocalizeManager.Format("BOXGACHA_PERIOD", TimeText.DayAndTime(data.End));
        ShowDrawer(data);
        var affordable = new BoxOffer(data).Affordable;
        buttonExecute1.Init(data, 1, affordable > 0, ExecuteGacha);
        // With 7 affordable the button offers 7; with 0 or 1 it shows 10 and is grey, since the
        // other button already covers a single letter.
        buttonExecute10.Init(data, affordable > 1 ? affordable : BoxOffer.MostAtOnce, affordable > 1, ExecuteGacha);
        // Has to follow the buttons' Init, which ends by treating the event as open; the routine
        // then applies the real period.
        SetEventPeriod(data);
    }

    void SetSkip(BoxGacha.List data)
    {
        var state = new BoxOffer(data).SkipState;
        buttonSkip.Node.Active = state != SkipButtonState.Disable;
        buttonSkip.ButtonInteractable = state == SkipButtonState.Active;
    }

    void SetEventOpen(BoxGacha.List data, bool isOpen)
    {
        buttonExecute1.SetEventOpen(isOpen);
        buttonExecute10.SetEventOpen(isOpen);
        SetSkip(data);
    }

    void SetEventPeriod(BoxGacha.List data)
    {
        // Without this, the routine of the cabinet shown before would go on switching the same
        // buttons.
        coEventPeriodProc?.Stop();
        coEventPeriodProc = StartRoutine(EventPeriodProc(data));
    }

    IEnumerator EventPeriodProc(BoxGacha.List data)
    {
        SetEventOpen(data, data.IsInPeriod);
        goEventEndRoot.Active = false;
        // An empty start counts as long past, so the countdown is skipped; an empty end is never
        // reached, so the wait below lasts until the routine is stopped.
        var start = data.start == "" ? DateTime.MinValue : data.Start;
        var end = data.end == "" ? DateTime.MaxValue : data.End;
        goPrereleaseRoot.Active = GameTimer.Now < start;
        while (start - GameTimer.Now is { Ticks: > 0 } left)
        {
            textPrereleaseTime.Value = TimeText.Left(
                left,
                "BOXGACHA_PRERELEASE_COUNTDOWN_DAY",
                "BOXGACHA_PRERELEASE_COUNTDOWN_TIME"
            );
            yield return Wait.Seconds(.25f);
        }
        goPrereleaseRoot.Active = false;
        // Set again because the state from the top may date from before the start.
        SetEventOpen(data, GameTimer.Now < end);
        yield return Wait.Until(() => GameTimer.Now >= end);
        goEventEndRoot.Active = true;
        SetEventOpen(data, false);
    }

    public IEnumerator OpenHelpModal()
    {
        var code = ResponseCache.GetMasterEvent(eventId)?.code;
        List<EventRuleModalUI.Data> pages =
        [
            .. (Record.text ?? [])
                .Where(text => text is { IsInPeriod: true, revival_hide: 0 })
                .Select(text => new EventRuleModalUI.Data
                {
                    text = text.message,
                    imagePath = $"{code}_{text.page:00}_{SaveData.Language}.png",
                }),
        ];
        // Without an event code there are no picture names, and without pages nothing to show, so
        // no dialog is opened.
        if (code == null || pages.Count == 0)
            yield break;
        var dialog = Templates.Load<EventRuleModalUI>(EventRuleModalUI.Template, scene.Node)!;
        yield return dialog.Open(pages, "EventRule/BoxGachaRule_");
        dialog.Node.Destroy();
    }
}
