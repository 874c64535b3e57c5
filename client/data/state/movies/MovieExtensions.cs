/*
 * Lets video rows and saved movie records give their date fields as DateTime, converted anew on
 * each read.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class MovieExtensions
{
    extension(Movie.List row)
    {
        public DateTime UpdateDatetime => row.update_datetime.ToDateTime();
    }

    extension(MovieSave record)
    {
        public DateTime ReleaseDatetime => record.release_datetime.ToDateTime();
    }
}
