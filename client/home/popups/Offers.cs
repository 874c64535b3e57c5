namespace KITRA.SceneHome;

using KITRA.Network.Response;

/// <summary>What has had its turn to open by itself at home since the game's start, shown or not: from then on it waits behind its icon.</summary>
public static class Offers
{
    static readonly HashSet<int> popups = [],
        sales = [];

    /// <summary>The sales of the present programme.</summary>
    public static Sale.List[] Sales { get; set; } = [];

    /// <summary>False if it has had its turn already.</summary>
    public static bool TakeTurn(PopupDataManager.PopupData popup) => popups.Add(popup.PopupID);

    /// <summary>False if it has had its turn already.</summary>
    public static bool TakeTurn(Sale.List sale) => sales.Add(sale.sale_id);

    public static void Reset()
    {
        popups.Clear();
        sales.Clear();
        Sales = [];
    }
}
