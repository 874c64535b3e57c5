/*
 * Holds two independent lists, one of messages and one of links with an image, each null until it
 * is filled.
 */
namespace KITRA.Network.Response;

/// <summary>Notices and links of the post box.</summary>
public class Info : ResponseBase
{
    public List[]? list;
    public Url[]? url;

    public class List
    {
        public int id;
        public string title = "",
            url = "",
            message = "",
            sent_time = "",
            update_time = "";
        public int is_new;
    }

    public class Url
    {
        public int id;
        public string title = "",
            url = "",
            image = "",
            end = "";
        public int is_new,
            sort_no;
        /// <summary>
        /// Counts any value but 0 as new; List has no such property, so its is_new is read
        /// directly.
        /// </summary>
        public bool IsNew => is_new != 0;
    }
}
