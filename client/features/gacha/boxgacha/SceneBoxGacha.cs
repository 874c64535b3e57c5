namespace KITRA.SceneBoxGacha;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using Launcher = KITRA.Launcher.Launcher;

/// <summary>The drawers of an event: each holds a fixed stock of letters, opened for the event's points.</summary>
public sealed class SceneBoxGacha : AppSceneBase
{
    static int eventId,
        boxGachaId;

    public required BoxGachaRoot boxGachaRoot;

    bool isReady;

    public override string LocalizeLabel => "";
    public override SceneId SceneID => SceneId.SceneBoxGacha;
    public override string BgmPath => DressupSetManager.GetBgmPathByHomeChara();

    public static void PlayBoxGachaScene(int eventId, int boxGachaId)
    {
        SceneBoxGacha.eventId = eventId;
        SceneBoxGacha.boxGachaId = boxGachaId;
        AppSceneManager.LoadAppScene(SceneId.SceneBoxGacha, null);
    }

    public static void Reset()
    {
        eventId = 0;
        BoxGachaHeader.IsReturnTextChange = false;
        BoxGachaDataManager.Clear();
    }

    /// <summary>The tag of a lone cabinet, or the lettered one of its tab.</summary>
    public static Sprite? GetTagTexture(int gachaNum, int gachaIndex) =>
        Assets.Sprite(gachaNum == 1 || gachaIndex is < 0 or > 3 ? "Gacha/tag-lone" : $"Gacha/tag-{(char)('a' + gachaIndex)}");

    public override IEnumerator Prepare()
    {
        // Always asked anew: duels bring points that a stored record does not know of.
        var api = new GachaGetBoxList { post_data = { event_id = eventId } };
        yield return api.Send(QueueType.Sync);
        if (api.Status == Status.Success)
            BoxGachaDataManager.Set(eventId, api.response_data.box_gacha);
        isReady = BoxGachaDataManager.Get(eventId)?.Data?.list is { Length: > 0 };
        if (isReady)
            yield return boxGachaRoot.Prepare(this, eventId, boxGachaId);
        else
            SetReturnPrevApp();
    }

    public override IEnumerator Intro()
    {
        if (!isReady)
            yield break;
        boxGachaRoot.PlayInAnimation();
        if (BoxGachaDataManager.Get(eventId)?.Data is { is_page_view: 0 } record)
        {
            yield return boxGachaRoot.OpenHelpModal();
            new GachaViewBox { post_data = { event_id = eventId } }.Send(QueueType.Less);
            record.is_page_view = 1;
        }
        Launcher.Enable = true;
    }

    public void OnSkip(BoxGacha.List data) => SkipGacha(data, null);

    /// <summary>didSkip hears the player's answer before anything is sent.</summary>
    public void OnSkipWithCallback(BoxGacha.List data, Action<bool> didSkip) => SkipGacha(data, didSkip);

    /// <summary>Asks whether to leave the rest of this drawer.</summary>
    void SkipGacha(BoxGacha.List data, Action<bool>? didSkip)
    {
        var dialog = ModalManager.Open2ButtonM(
            "",
            LocalizeManager.Get("BOXGACHA_SKIPMODAL_TEXT"),
            LocalizeManager.Get("BOXGACHA_SKIPMODAL_CANCEL"),
            Cancel,
            LocalizeManager.Get("BOXGACHA_SKIPMODAL_SKIP"),
            () =>
            {
                didSkip?.Invoke(true);
                StartRoutine(ResetBox(data.box_id));
            }
        );
        dialog?.LightNo();
        dialog?.SetBgButtonListener(Cancel);

        void Cancel() => didSkip?.Invoke(false);
    }

    IEnumerator ResetBox(int boxId)
    {
        var api = new GachaResetBox { post_data = { box_id = boxId } };
        yield return api.SendCovered();
        if (api.Status == Status.Success)
            BoxGachaDataManager.Set(eventId, api.response_data.box_gacha);
        boxGachaRoot.UpdateView();
        if (api.Status == Status.Success && boxGachaRoot.IsAtFirstDrawer)
            ToastCommonManager.SetToastCommon(LocalizeManager.Get("BOXGACHA_REFILLED_TOAST"));
    }
}
