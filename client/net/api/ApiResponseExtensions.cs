namespace KITRA.Data;

using KITRA.Network.Api;

static class ApiResponseExtensions
{
    extension(ApiResponseBase.ServerTime row)
    {
        public DateTime BaseTime => row.base_time.ToDateTime();

        public DateTime FullTime => row.full_time.ToDateTime();

        public DateTime LoginBaseTime => row.login_base_time.ToDateTime();
    }

    extension(ApiResponseBase.LocalPush.List row)
    {
        public DateTime NoticeTime => row.notice_time.ToDateTime();
    }

    extension(ApiResponseBase.CallCollection.List row)
    {
        public DateTime ReleaseDateTime => row.release_datetime.ToDateTime();
    }

    extension(ApiResponseBase.Custom row)
    {
        public DateTime LastUpdate => row.last_update.ToDateTime();

        public DateTime NextRelease => row.next_release.ToDateTime();
    }
}
