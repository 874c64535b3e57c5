namespace KITRA.Data;

using KITRA.Network.Response;

static class MasterSuggestionExtensions
{
    extension(MasterSuggestion.Timing row)
    {
        public DateTime Start => row.start.ToDateTime();

        public DateTime End => row.end.ToDateTime();
    }
}
