/*
 * Reads a story row's raw fields as a flag and a time, and sends a changed like to the server.
 */
namespace KITRA.Data;

using KITRA.Network.Api;
using KITRA.Network.Response;

static class CardStoryExtensions
{
    extension(CardStory.List row)
    {
        /// <summary>A new value changes the count of likes at once and tells the server.</summary>
        public bool IsLike
        {
            get => row.is_like != 0;
            set
            {
                // Setting the present value again must do nothing, or good_count would move a
                // second time and another request would go out.
                if (value == row.IsLike)
                    return;
                row.is_like = value ? 1 : 0;
                row.good_count += value ? 1 : -1;
                if (value)
                    new CardOnStoryFavorite { post_data = { card_id = row.card_id } }.Send(false);
                else
                    new CardOffStoryFavorite { post_data = { card_id = row.card_id } }.Send(false);
            }
        }
    }

    extension(CardStory.List.Story row)
    {
        public DateTime Update => row.update.ToDateTime();
    }
}
