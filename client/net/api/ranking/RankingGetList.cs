/*
 * Sends the request to ranking/getList; the answer joins the ranking with a target_access section,
 * the type that InfoGetTargetAccess returns.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches a band of an event's ranking.</summary>
public class RankingGetList : Base<RankingGetListRequest, RankingGetList.ResponseData>
{
    public override string ApiPath => "ranking/getList";

    public class ResponseData : ApiResponseBase
    {
        public Ranking ranking = new();
        public TargetAccess target_access = new();
    }
}
