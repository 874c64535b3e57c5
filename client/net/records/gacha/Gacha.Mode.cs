namespace KITRA.Network.Response;

using KITRA.App;

public partial class Gacha
{
    public partial class List
    {
        public partial class TypeGacha
        {
            /// <summary>One way to draw, with what the player has left of it.</summary>
            public class Mode
            {
                const int TenDraws = 10;

                public int id,
                    count,
                    is_valid,
                    free_type;
                public string end = "",
                    close = "";
                public int is_view,
                    next_specify_count;
                public DateTime End
                {
                    get => end.ToDateTime();
                    set => end = value.ToDateText();
                }
                public DateTime Close
                {
                    get => close.ToDateTime();
                    set => close = value.ToDateText();
                }

                public bool IsFirstFree => free_type == (int)GachaFreeType.First;
                public bool IsRepeatFree => free_type == (int)GachaFreeType.Continue;
                public bool IsCountFree => free_type == (int)GachaFreeType.Count;

                public bool IsFirstFreeValid => IsFirstFree && is_valid == 1;
                public bool IsRepeatFreeValid => IsRepeatFree && end == "" && is_valid == 1 && IsRemaining;
                public bool IsCountFreeValid => IsCountFree && close != "" && is_valid == 1;
                public bool IsValid => is_valid == 1 || IsRepeatFreeValid;

                /// <summary>Whether draws are left; the server counts a ten-draw as ten.</summary>
                public bool IsRemaining
                {
                    get
                    {
                        if (ResponseCache.MetaGetData?.GetGachaMode(id) is not { } master)
                            return false;
                        var done = master.mode_type == (int)GachaModeType.Single ? count : count / TenDraws;
                        return master.max_count < 1 || done < master.max_count;
                    }
                }

                /// <summary>A free draw was taken and the next one is on its way.</summary>
                public bool IsFreeRecoverying => end != "" && GameTimer.Now < End && IsRemaining;

                public bool IsCountFreeRelease(bool notice) => close != "" && GameTimer.Now < Close && (notice || is_view != 0);

                internal bool IsFreeNow =>
                    (GachaFreeType)free_type switch
                    {
                        GachaFreeType.First => is_valid == 1,
                        GachaFreeType.Continue => (close == "" || GameTimer.Now < Close) && !IsFreeRecoverying && IsRemaining,
                        GachaFreeType.Count => is_valid != 0,
                        _ => false,
                    };
            }
        }
    }
}
