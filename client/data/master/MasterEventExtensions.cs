/*
 * Derives an event row's period and banner paths from its dates, its code and the current
 * language, anew on each read.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterEventExtensions
{
    extension(MasterEvent.List row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        // Brings its own leading underscore, so the paths below put none before it.
        public string LaungaugeCode() => $"_{SaveData.Language}";

        public string EventBanner_BG_Path => $"Banner_EventTop_BG_{row.code}{row.LaungaugeCode()}";

        // The suffix stands between code and language: code abc with language xx ends in
        // abc_Reproduce_xx.
        public string EventBanner_BG_Reproduce_Path => $"Banner_EventTop_BG_{row.code}_Reproduce{row.LaungaugeCode()}";

        public string EventBanner_Main_Path => $"Banner_EventTop_{row.code}{row.LaungaugeCode()}";

        public string EventBanner_Main_Reproduce_Path => $"Banner_EventTop_{row.code}_Reproduce{row.LaungaugeCode()}";

        public string EventBanner_Logo_Path => $"Banner_EventTop_Logo_{row.code}{row.LaungaugeCode()}";

        public string Anniversary_BG_Path => $"EventBanner/{row.code}/Anniversary_BG_{row.code}{row.LaungaugeCode()}";
    }
}
