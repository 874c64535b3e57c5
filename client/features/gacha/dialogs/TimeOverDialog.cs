namespace KITRA.Gacha;

using KITRA.Common.Loading;
using KITRA.Gacha.Loader;
using KITRA.Gacha.UI;
using KITRA.Modal;
using KITRA.Network.Api;
using KITRA.SceneGacha;
using KITRA.SceneGacha.Sequence;

/// <summary>Says that a period ended while it was on the screen. However it is closed, the menu is rebuilt.</summary>
public static class TimeOverDialog
{
    public static void OpenForBoard(int gachaId, Action onClosed) =>
        Open("GACHA_TIMEOVER_MODAL_MESSAGE", "GACHA_TIMEOVER_MODAL_OK_BUTTON", gachaId, onClosed);

    public static void OpenForFreeLetters(int gachaId, Action onClosed) =>
        Open("GACHA_TIMEOVER_MODAL_MESSAGE_50", "GACHA_TIMEOVER_MODAL_OK_BUTTON_50", gachaId, onClosed);

    static void Open(string messageKey, string buttonKey, int gachaId, Action onClosed)
    {
        SePlayer.PlaySE(SeId.Cancel, false);
        ModalManager
            .Open1Button(Size.S, "", LocalizeManager.Get(messageKey), LocalizeManager.Get(buttonKey), Rebuild)
            ?.SetBgButtonListener(Rebuild);

        void Rebuild() => GachaCoroutineManager.StartCoroutineByInstance(RebuildProc());

        IEnumerator RebuildProc()
        {
            // Another board may have taken the place of the closed one.
            yield return new GachaGetList().SendCovered();
            GachaLoader.AddImage(GachaTop.Playable());
            onClosed();
            SceneGacha.Call_NextSequence?.Invoke(Sequence.Setting, new OptionSetting(gachaId));
        }
    }
}
