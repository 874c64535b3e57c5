namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class RankingGetListRequest : PostBase
{
    public int event_id,
        ranking_no,
        ranking_filter_type;
}

public class RankingViewPopupRequest : PostBase
{
    public int event_id;
}
