namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class ReleaseEventExtensions
{
    extension(ReleaseEvent.List row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();
    }

    extension(ReleaseEvent.List.Text row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();

        public bool IsInPeriod() => Period.IsOpen(row.start, row.end, GameTimer.Now);
    }

    extension(ReleaseEvent.List.Hunt row)
    {
        public DateTime RewardEnd => row.reward_end.ToDateTime();
    }

    extension(ReleaseEvent.List.Hunt.Boost row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();
    }
}
