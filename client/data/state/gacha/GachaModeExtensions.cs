namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class GachaModeExtensions
{
    extension(Gacha.List.TypeGacha.Mode row)
    {
        public DateTime End => row.end.ToDateTime();

        public DateTime Close => row.close.ToDateTime();

        public bool IsRepeatFreeValid => row.IsRepeatFree && row.end == "" && row.is_valid == 1 && row.IsRemaining;

        public bool IsValid => row.is_valid == 1 || row.IsRepeatFreeValid;

        /// <summary>Whether draws are left; the server counts a ten-draw as ten.</summary>
        public bool IsRemaining
        {
            get
            {
                if (ResponseCache.MetaGetData?.GetGachaMode(row.id) is not { } master)
                    return false;
                var done = master.mode_type == (int)GachaModeType.Single ? row.count : row.count / 10;
                return master.max_count < 1 || done < master.max_count;
            }
        }

        /// <summary>A free draw was taken and the next one is on its way.</summary>
        public bool IsFreeRecoverying => row.end != "" && GameTimer.Now < row.End && row.IsRemaining;

        public bool IsCountFreeRelease(bool notice) =>
            row.close != "" && GameTimer.Now < row.Close && (notice || row.is_view != 0);

        internal bool IsFreeNow =>
            (GachaFreeType)row.free_type switch
            {
                GachaFreeType.First => row.is_valid == 1,
                GachaFreeType.Continue => (row.close == "" || GameTimer.Now < row.Close)
                    && !row.IsFreeRecoverying
                    && row.IsRemaining,
                GachaFreeType.Count => row.is_valid != 0,
                _ => false,
            };
    }
}
