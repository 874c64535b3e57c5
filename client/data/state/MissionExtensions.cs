namespace KITRA.Data;

using KITRA.Network.Response;

static class MissionExtensions
{
    extension(Mission record)
    {
        public DateTime TimeLimitLastTime
        {
            get => record.time_limit_last_time.ToDateTime();
            set => record.time_limit_last_time = value.ToDateText();
        }
    }

    extension(Mission.List row)
    {
        public DateTime Release => row.release.ToDateTime();

        public DateTime Close => row.close.ToDateTime();

        public DateTime RewardClose => row.reward_close.ToDateTime();
    }

    extension(Mission.List.Order row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime Close => row.close.ToDateTime();
    }

    extension(MissionTab.TimeLimit row)
    {
        public DateTime StartTime => row.start_time.ToDateTime();

        public DateTime EndTime => row.end_time.ToDateTime();
    }

    extension(MissionTimeLimitResult record)
    {
        public DateTime NextDatetime => record.next_datetime.ToDateTime();
    }
}
