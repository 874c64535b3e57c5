namespace KITRA.SceneTitle;

using global::Common.Modal;
using KITRA.Option.System;
using UI;
using VemraUtil.Animation;

/// <summary>The picture quality as a dialog. A level holds as soon as it is chosen.</summary>
public sealed class ModalPerformance : PerformanceViewController
{
    public required Canvas canvas;
    public required ModalBlur blur;
    public required KITRA.Modal.Button buttonBg;
    public required AnimationInOut anmInOut;
    public required Text textTitle;
    public required TextButton buttonOk;

    protected override void OnCreate()
    {
        canvas.SetCanvasCamera();
        if (canvas.Exists())
            canvas.Order++;
        Revert();
        textTitle.Value = LocalizeManager.Get("OPTION_PERFORM_TITLE");
        buttonOk.Init(LocalizeManager.Get("OPTION_PERFORM_OK"), OnOk);
        buttonBg.SetButtonListener(OnOk);
        DidChange = () => StartRoutine(Apply());
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        BackButtonManager.SetBackAction(OnOk);
    }

    protected override IEnumerator? OnFirstFrame() => Open();

    IEnumerator Open()
    {
        using (new Hold(Off.Input))
            if (anmInOut.Exists())
                yield return anmInOut.In();
    }

    IEnumerator Apply()
    {
        Keep();
        SaveData.Instance.Save();
        return ChangeResolution();
    }

    /// <summary>The curtain has to fall in front of the dialog.</summary>
    public override IEnumerator ChangeResolution()
    {
        var curtain = Fade.Canvas;
        var layer = curtain?.SortingLayer ?? "";
        var order = curtain?.Order ?? 0;
        if (curtain.Exists())
        {
            curtain.SortingLayer = "Modal";
            curtain.Order = 100;
        }
        yield return base.ChangeResolution();
        if (curtain.Exists())
        {
            curtain.SortingLayer = layer;
            curtain.Order = order;
        }
    }

    void OnOk() => StartRoutine(Close());

    IEnumerator Close()
    {
        using (new Hold(Off.Input))
        {
            if (blur.Exists())
                blur.Close();
            if (anmInOut.Exists())
                yield return anmInOut.Out();
        }
        Node.Destroy();
    }
}
