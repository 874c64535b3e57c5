namespace KITRA.Network.Response;

using KITRA.App;

/// <summary>The cards that a banner shows.</summary>
public class AppealCard : ResponseBase
{
    public List[]? list;
    public TargetAccess target_access = new();

    public int CardCount => list?.Count(x => x.IsInPeriod()) ?? 0;

    public class List
    {
        public int id,
            movie_still_type,
            sort_no;
        public string release = "",
            close = "";
        public DateTime Release
        {
            get => release.ToDateTime();
            set => release = value.ToDateText();
        }
        public DateTime Close
        {
            get => close.ToDateTime();
            set => close = value.ToDateText();
        }

        public bool IsInPeriod() => Period.IsOpen(release, close, GameTimer.Now);
    }
}
