/*
 * Defines the data sent with gacha calls as plain fields; the box calls go by box_id or, for
 * viewing and listing, by event_id, the others by mode_id or gacha_id.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class GachaBuyRequest : PostBase
{
    public int mode_id;
}

public class GachaBuyBoxRequest : PostBase
{
    public int box_id,
        count;
}

public class GachaGetBoxListRequest : PostBase
{
    public int event_id;
}

public class GachaResetBoxRequest : PostBase
{
    public int box_id;
}

public class GachaViewRequest : PostBase
{
    public int gacha_id;
}

public class GachaViewBoxRequest : PostBase
{
    public int event_id;
}

public class GachaViewSpecifyRequest : PostBase
{
    public int gacha_id;
}
