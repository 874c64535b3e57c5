namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class GachaModeExtensions
{
    extension(Gacha.List.TypeGacha.Mode row)
    {
        public DateTime End => row.end.ToDateTime();

        public DateTime Close => row.close.ToDateTime();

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

        /// <summary>How many of a limited number of free letters can still be opened.</summary>
        public int FreeLettersLeft =>
            row.IsInFreePeriod && ResponseCache.MetaGetData?.GetGachaMode(row.id) is { } master
                ? Math.Max(0, master.max_count - row.count / master.Draws) * master.Draws
                : 0;

        /// <summary>A free draw was taken and the next one is on its way.</summary>
        public bool IsFreeRecoverying => row.end != "" && GameTimer.Now < row.End && row.IsRemaining;

        /// <summary>A tap would draw free right now. Button, badges and notices all ask here.</summary>
        public bool IsFree =>
            (GachaFreeType)row.free_type switch
            {
                GachaFreeType.First => row.is_valid == 1,
                // The server says nothing when one comes back.
                GachaFreeType.Continue => (row.close == "" || GameTimer.Now < row.Close)
                    && !row.IsFreeRecoverying
                    && row.IsRemaining,
                GachaFreeType.Count => row.is_valid == 1 && row.IsInFreePeriod && row.IsRemaining,
                _ => false,
            };

        /// <summary>The period in which a number of draws is free has not ended.</summary>
        public bool IsInFreePeriod => row.IsCountFree && row.close != "" && GameTimer.Now < row.Close;
    }
}
