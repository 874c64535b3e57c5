/*
 * Carries picture, closing time and popup flag of each sale; only an is_popup of 1 counts.
 */
namespace KITRA.Network.Response;

/// <summary>The sales that run now.</summary>
public class Sale : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int sale_id;
        public string background_image = "",
            close = "";
        public int is_popup;

        public bool IsPopup() => is_popup == 1;
    }
}
