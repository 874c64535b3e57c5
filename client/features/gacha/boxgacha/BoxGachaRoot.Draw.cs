namespace KITRA.SceneBoxGacha;

using KITRA.Common;
using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneBoxGacha.Modal.Detail;
using KITRA.SceneBoxGacha.Modal.Result;

// Opening letters, and the dialogs of the screen.
public sealed partial class BoxGachaRoot
{
    const float NumberSeconds = .4f,
        NumberScale = 1.6f;

    Routine? coDraw,
        coNextDrawer;

    /// <summary>Whoever comes here from another drawer has left the last one, and the cabinet is full again.</summary>
    public bool IsAtFirstDrawer => CurrentGacha.GetCurrentBoxNum() == 1;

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
        // Not the label's: it may still show the drawer before.
        var number = DrawerNumber(CurrentGacha);
        var couldSkip = new BoxOffer(CurrentGacha).SkipState == SkipButtonState.Active;
        var api = new GachaBuyBox { post_data = { box_id = CurrentGacha.box_id, count = times } };
        yield return api.SendCovered();
        if (api.Status != Status.Success)
        {
            UpdateView();
            yield break;
        }
        BoxGachaDataManager.Set(eventId, api.response_data.box_gacha);
        // A message about the drawer before would come back when the results close.
        ToastCommonManager.Clear();
        UpdateView();
        var data = CurrentGacha;
        var result = api.response_data.box_gacha_result;
        var dialog = Templates.Load<ModalResult>("BoxGacha/Modal_Result", scene.Node)!;
        dialog.OnExecute = ExecuteGacha;
        dialog.Open(data, result, Tag, number, couldSkip, scene.OnSkipWithCallback);
        if (result.is_finish == 0)
            yield break;
        textBoxNum.Value = number;
        drawer.Play("Emptied");
        if (data.GetCurrentRemainingNum() < 1)
            yield break;
        yield return Wait.Until(() => dialog.IsFinished);
        coNextDrawer = StartRoutine(ChangeDrawer(data));
        ToastCommonManager.SetToastCommon(
            LocalizeManager.Get(IsAtFirstDrawer ? "BOXGACHA_REFILLED_TOAST" : "BOXGACHA_NEXTBOX_TOAST")
        );
    }

    /// <summary>Shows at once how the present drawer stands.</summary>
    void ShowDrawer(BoxGacha.List data)
    {
        coNextDrawer?.Stop();
        textBoxNum.Value = DrawerNumber(data);
        drawer.Play(data.GetCurrentRemainingNum() < 1 ? "Emptied" : "Shut");
    }

    /// <summary>The empty drawer goes back in, and the next one has its turn.</summary>
    IEnumerator ChangeDrawer(BoxGacha.List data)
    {
        yield return drawer.Play("PushIn");
        if (!textBoxNum.Exists())
            yield break;
        textBoxNum.Value = DrawerNumber(data);
        textBoxNum.Node.Scale = new(NumberScale);
        Tween.Scale(textBoxNum.Node, new(1), NumberSeconds, Curve.Names["spring"]);
        SePlayer.PlaySE(SeId.NumberCount, false);
    }

    static string DrawerNumber(BoxGacha.List data) => data.GetCurrentBoxNum() is < 100 and var number ? $"{number}" : "99+";
}
