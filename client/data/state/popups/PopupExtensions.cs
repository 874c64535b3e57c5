/*
 * Converts the periods of popups and promotion talks to DateTime and builds a popup's banner path:
 * code "x" with language "en" gives "Popup/Banner_Modal_x_en_1".
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class PopupExtensions
{
    extension(Popup.List row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        public string PopupImagePath => $"Popup/Banner_Modal_{row.code}_{SaveData.Language}_1";
    }

    extension(PromotionTalk.List row)
    {
        public DateTime ReleaseDatetime => row.release_datetime.ToDateTime();

        public DateTime CloseDatetime => row.close_datetime.ToDateTime();
    }
}
