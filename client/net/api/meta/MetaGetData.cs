namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Fetches master data from the game server, when the content server fails.</summary>
public partial class MetaGetData : Base<MetaGetDataRequest, MetaGetData.ResponseData>
{
    public override string ApiPath => "meta/getData";

    public override void OnFinish(Status status, long responseCode)
    {
        // An answer without tables must not take the place of the set in use.
        if (status == Status.Success && !response_data.IsWhole)
            status = Status.NullResponse;
        base.OnFinish(status, responseCode);
        if (status == Status.Success)
            OnFinishSucceed();
    }

    /// <summary>Run on every set that becomes the kept one.</summary>
    public void OnFinishSucceed()
    {
        LevelCurve.Sort(response_data.master_ll.list, x => x.ll);
        LevelCurve.Sort(response_data.master_player_lv.list, x => x.lv);
        LevelCurve.Sort(response_data.master_card_lv.list, x => x.lv);
    }

    /// <summary>The master data, with the look-ups of all screens.</summary>
    public partial class ResponseData : MasterTables
    {
        /// <summary>The index that the tables were fetched by.</summary>
        public Response.Meta meta = new();

        /// <summary>The language of their texts, which the client notes down.</summary>
        public int language_id;
    }
}
