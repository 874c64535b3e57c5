/*
 * Gives login bonus rows their period as DateTime and their image names with the current language
 * appended: "a" with a language printed as "en" becomes "a_en".
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class LoginBonusExtensions
{
    extension(LoginBonus.List row)
    {
        public DateTime Release => row.release.ToDateTime();

        public DateTime Close => row.close.ToDateTime();

        public string TitleImage => $"{row.title_image}_{SaveData.Language}";

        public string BackgroundImage => $"{row.background_image}_{SaveData.Language}";

        public string BackgroundPatternImage => $"{row.background_pattern_image}_{SaveData.Language}";
    }
}
