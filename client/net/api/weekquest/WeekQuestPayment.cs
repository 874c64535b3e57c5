namespace KITRA.Network.Api;

/// <summary>Pays for something on the weekly quest's map, which is refused once that map's day is over.</summary>
public abstract class WeekQuestPayment<TPost, TResponse> : Base<TPost, TResponse>
    where TPost : PostBase, new()
    where TResponse : ApiResponseBase, new()
{
    public override bool Spends => true;
    public override string RefusedText =>
        WeekQuestMapDataManager.IsOutdatedAt(response_data.server_time) ? "WEEKQUEST_RELOADMODAL_TEXT" : base.RefusedText;
}
