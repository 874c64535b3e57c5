/*
 * Defines the data sent with calls on event revivals, naming either one event by event_id or
 * several through event_list, whose entries are objects with an id.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class EventGetRevivalDetailRequest : PostBase
{
    public int event_id;
}

public class EventSelectRevivalRequest : PostBase
{
    public EventList[] event_list = [];

    public class EventList
    {
        public int id;
    }
}

public class EventStartRevivalEventRequest : PostBase
{
    public int event_id,
        item_id;
}

public class EventViewRevivalRequest : PostBase
{
    public EventList[] event_list = [];

    public class EventList
    {
        public int id;
    }
}
