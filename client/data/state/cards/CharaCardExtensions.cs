/*
 * Turns the text in which a card row keeps its time of receipt into a DateTime.
 */
namespace KITRA.Data;

using KITRA.Network.Response;

static class CharaCardExtensions
{
    extension(CharaCard.List row)
    {
        public DateTime GetDatetime => row.get_datetime.ToDateTime();
    }

    extension(MemoryCard.List row)
    {
        public DateTime GetDatetime => row.get_datetime.ToDateTime();
    }
}
