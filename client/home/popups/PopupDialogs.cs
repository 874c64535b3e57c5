namespace KITRA.Modal;

using KITRA.Modal.Ranking;
using KITRA.Network.Response;

// Openers that end when their dialog is gone.
public static class PopupDialogs
{
    extension(ModalManager)
    {
        public static ModalZuderIrir? OpenZuderirirModal() => ModalManager.Open<ModalZuderIrir>("Modal/Modal_Rudarovev");

        public static ModalBanner? OpenBanner() => ModalManager.Open<ModalBanner>("Modal/Modal_Banner");

        public static IEnumerator OpenRanking(ReleaseEvent.List? releaseEvent, Network.Response.Ranking? ranking)
        {
            if (ModalManager.Open<ModalRanking>("Modal/Modal_Ranking") is { } dialog)
                yield return dialog.Open(releaseEvent, ranking);
        }

        /// <summary>With <paramref name="bSetNotice"/>, closing switches the notification shade and its toasts on.</summary>
        public static IEnumerator OpenAnniversary(int eventId, bool bSetNotice = false)
        {
            if (ModalManager.Open<ModalAnniversary>("Modal/Modal_Anniversary") is { } dialog)
                yield return dialog.Open(eventId, bSetNotice);
        }
    }
}
