namespace GameServer;

/// <summary>The player's own row, as it is stored and as it is answered.</summary>
sealed class User
{
    public int id;
    public string name = "";
    public int level = 1;
    public int rp;
    public string birth_day = "";
    public int birth_day_date;
    public int birth_day_month;
    public int max_ap;
    public int max_friend;
    public int max_friend_ap;
    public string friend_code = "";
    public int set_character_id;
    public int set_icon_collection_id;
    public int set_frame_collection_id;
    public int is_vip;
    public string vip_expires_datetime = "";
    public int is_cancel;
    public int is_restore;
    public int is_renew;
    public int renew_yen_price;
    public string introduction = "";
    public int is_term_view;
    public int is_privacy_policy_view;
    public int is_review;
    public string create_datetime = "";
}
