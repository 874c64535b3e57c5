namespace GameServer;

/// <summary>The player's own row, as it is stored.</summary>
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
    public int is_renew;
    public int renew_yen_price;
    public string introduction = "";
    public int is_term_view;
    public int is_privacy_policy_view;
    public int is_review;
    public string create_datetime = "";

    /// <summary>Of the session before this one. At the title, which signs in by itself, that is when the player last came.</summary>
    public string previous_login = "";

    public Response.User Record() =>
        new()
        {
            list =
            [
                new()
                {
                    id = id,
                    name = name,
                    level = level,
                    rp = rp,
                    birth_day = birth_day,
                    birth_day_date = birth_day_date,
                    birth_day_month = birth_day_month,
                    max_ap = max_ap,
                    max_friend = max_friend,
                    max_friend_ap = max_friend_ap,
                    friend_code = friend_code,
                    set_character_id = set_character_id,
                    set_icon_collection_id = set_icon_collection_id,
                    set_frame_collection_id = set_frame_collection_id,
                    is_vip = is_vip,
                    vip_expires_datetime = vip_expires_datetime,
                    is_cancel = is_cancel,
                    is_renew = is_renew,
                    renew_yen_price = renew_yen_price,
                    introduction = introduction,
                    is_term_view = is_term_view,
                    is_privacy_policy_view = is_privacy_policy_view,
                    is_review = is_review,
                    create_datetime = create_datetime,
                },
            ],
        };
}
