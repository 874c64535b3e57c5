namespace KITRA.Data;

using KITRA.App;
using KITRA.Network.Response;

static class SaleExtensions
{
    extension(GuerillaSale.List row)
    {
        public bool IsOver => row.close != "" && GameTimer.Now >= row.close.ToDateTime();
    }

    extension(Sale.List row)
    {
        public DateTime Close => row.close.ToDateTime();

        public string SaleModalImagePath => $"Sale/BG/{row.background_image}_{SaveData.Language}";

        /// <summary>A sale without an end counts as over.</summary>
        public bool IsCloseTimeOver() => row.close == "" || GameTimer.Now > row.Close;

        public bool IsDisplayCampaign() =>
            ResponseCache.MetaGetData?.GetMasterSale(row.sale_id) is { IsValidSaleAction: true } master
            && !row.IsCloseTimeOver()
            && !master.IsAllPurchased();
    }
}
