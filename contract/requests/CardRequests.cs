/*
 * Defines the data sent with card calls; the classes hold no logic, so the caller fills the fields
 * before sending, and a number left alone stays 0.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class CardComposeFragmentRequest : PostBase
{
    public int card_id;
}

public class CardGetRequest : PostBase
{
    public int page_no;
}

public class CardGetExceedRequest : PostBase
{
    public int card_id;
}

public class CardGetLvInfoRequest : PostBase
{
    public int card_id;
}

public class CardGetTreeRequest : PostBase
{
    public int card_id;
}

public class CardOffStoryFavoriteRequest : PostBase
{
    public int card_id;
}

public class CardOnStoryFavoriteRequest : PostBase
{
    public int card_id;
}

public class CardOpenNodeRequest : PostBase
{
    public int node_id;
}

public class CardSelectRequest : PostBase
{
    public int card_id;
}

public class CardSetGoodCountRequest : PostBase
{
    /// <summary>
    /// Lets one request carry values for several cards, each entry pairing a card_id with its
    /// value. It starts empty rather than null, so an unset request names no card.
    /// </summary>
    public Card[] card = [];

    public class Card
    {
        public int card_id,
            value;
    }
}

public class CardSetImageRequest : PostBase
{
    public int card_id,
        image_no;
}

public class CardUnlockExceedRequest : PostBase
{
    public int exceed_id;
}

public class CardUpLvRequest : PostBase
{
    public int card_id,
        lv_count;
}
