/*
 * Carries player profiles as plain data, with numbers for the flags and text for the times. It
 * offers no lookup, so a caller has to check list for null and search it by id, also to find the
 * own player.
 */
namespace KITRA.Network.Response;

/// <summary>Players by id, the own one among them.</summary>
public class User : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public string name = "";
        public int level,
            rp;
        public string birth_day = "";
        public int birth_day_date,
            birth_day_month,
            max_ap,
            max_friend,
            max_friend_ap;
        public string friend_code = "";
        public int set_character_id,
            set_icon_collection_id,
            set_frame_collection_id,
            is_vip;
        public string vip_expires_datetime = "";
        public int is_cancel,
            is_renew,
            renew_yen_price;
        public string introduction = "";
        public int is_term_view,
            is_privacy_policy_view,
            is_review;
        public string create_datetime = "";
    }
}
