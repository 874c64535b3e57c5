namespace KITRA.Network.Response;

using KITRA.App;
using KITRA.Data;

/// <summary>The sales that run now.</summary>
public class Sale : ResponseBase
{
    public List[]? list;

    public override void Cache() => SaleDataManager.Set(this);

    public class List
    {
        public int sale_id;
        public string background_image = "",
            close = "";
        public int is_popup;
        public DateTime Close
        {
            get => close.ToDateTime();
            set => close = value.ToDateText();
        }

        public string SaleModalImagePath => $"Sale/BG/{background_image}_{SaveData.Language}";

        public bool IsPopup() => is_popup == 1;

        /// <summary>A sale without an end counts as over.</summary>
        public bool IsCloseTimeOver() => close == "" || GameTimer.Now > Close;

        public bool IsDisplayCampaign() =>
            ResponseCache.MetaGetData?.GetMasterSale(sale_id) is { IsValidSaleAction: true } master
            && !IsCloseTimeOver()
            && !master.IsAllPurchased();
    }
}
