namespace KITRA.Debug;

using System.Collections;
using Engine;
using KITRA.Common;
using KITRA.Common.Header;
using KITRA.Modal;
using KITRA.SceneHome;

/// <summary>An app without a purpose: every part of the framework can be tried on it.</summary>
sealed class TestApp : AppSceneBase
{
    public SceneId id = SceneId.Test_SceneHomeApp;
    public TitleBase? title;
    public HeaderCommon? header;
    public KITRA.Modal.Button? dialogs, toast, size;

    public override string LocalizeLabel => "COMMON_HOME";
    public override SceneId SceneID => id;

    public override IEnumerator Prepare()
    {
        title?.SetTitle("Test app");
        title?.SetBackAppMode("Home", SetReturnPrevApp, true);
        header?.SetHomeButton(SetReturnHome, true, false);
        foreach (var type in new[] { CurrencyType.AP, CurrencyType.Virtual, CurrencyType.Billing }) header?.SetCurrencyVisible(type, true);
        dialogs?.SetButtonListener(OpenDialogs, false);
        toast?.SetButtonListener(() => ToastCommonManager.SetToastCommon("Saved. The stage door remembers you."), false);
        yield break;
    }

    /// <summary>The first stays below the second until that is answered.</summary>
    static void OpenDialogs()
    {
        var first = ModalManager.Open2Button(KITRA.Modal.Size.M, "Leave the rehearsal?", "Tonight's steps will not be saved.\nThe troupe will understand. Wendel may not.",
            "Leave", null, "Keep dancing", null);
        if (first == null) return;
        first.buttonPositive!.SetButtonListener(() =>
            ModalManager.Open1Button(KITRA.Modal.Size.S, "", "Wendel is pleased. He will deny it.", "Bow", () => first.bFinished = true));
    }
}
