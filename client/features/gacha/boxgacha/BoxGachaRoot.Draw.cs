namespace KITRA.SceneBoxGacha;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using KITRA.SceneBoxGacha.Modal.Detail;
using KITRA.SceneBoxGacha.Modal.Result;
using KITRA.Util.Sound;

// Opening letters, and the dialogs of the screen.
public sealed partial class BoxGachaRoot
{
    Routine? coDraw;

    void OnSkip() => scene.OnSkip(CurrentGacha);

    void OnList() => Templates.Load<ModalDetail>("BoxGacha/Modal_Detail", scene.Node)!.Open(CurrentGacha, Tag, OnSkip);

    void ExecuteGacha(int times)
    {
        if (coDraw is not { IsRunning: true })
            coDraw = StartRoutine(Draw(times));
    }

    IEnumerator Draw(int times)
    {
        SePlayer.PlaySE(SeId.DecideBuy, false);
        var couldSkip = new BoxOffer(CurrentGacha).SkipState == SkipButtonState.Active;
        var api = new GachaBuyBox { post_data = { box_id = CurrentGacha.box_id, count = times } };
        yield return api.SendCovered();
        if (api.Status != Status.Success)
        {
            UpdateView();
            yield break;
        }
        var drawer = textBoxNum?.Value ?? "";
        BoxGachaDataManager.Set(eventId, api.response_data.box_gacha);
        UpdateView();
        var data = CurrentGacha;
        var result = api.response_data.box_gacha_result;
        var dialog = Templates.Load<ModalResult>("BoxGacha/Modal_Result", scene.Node)!;
        dialog.OnExecute = ExecuteGacha;
        dialog.Open(data, result, Tag, drawer, couldSkip, scene.OnSkipWithCallback);
        if (result.is_finish == 0 || data.GetCurrentRemainingNum() < 1)
            yield break;
        yield return Wait.Until(() => dialog.IsFinished);
        ToastCommonManager.SetToastCommon(LocalizeManager.Get("BOXGACHA_NEXTBOX_TOAST"));
    }
}
