/*
 * Lets a job row give its end as a DateTime, converted anew on each read.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class JobExtensions
{
    extension(Job.List row)
    {
        public DateTime End => row.end.ToDateTime();
    }
}
