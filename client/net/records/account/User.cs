namespace KITRA.Network.Response;

using KITRA.Data;
using Hub = KITRA.Util.Ad.Event.Manager;

/// <summary>Players by id, the own one among them.</summary>
public class User : ResponseBase
{
    public List[]? list;

    public override void Cache()
    {
        UserManager.Set(this);
        // A subscription that went on was paid without a purchase here.
        foreach (var row in list ?? [])
            if (row is { is_renew: > 0 })
                Hub.AfterPurchase(row.renew_yen_price, null);
    }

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
            is_restore,
            is_renew,
            renew_yen_price;
        public string introduction = "";
        public int is_term_view,
            is_privacy_policy_view,
            is_review;
        public string create_datetime = "";
        public DateTime BirthDay
        {
            get => birth_day.ToDateTime();
            set => birth_day = value.ToDateText();
        }
        public DateTime VipExpiresDatetime
        {
            get => vip_expires_datetime.ToDateTime();
            set => vip_expires_datetime = value.ToDateText();
        }
        public DateTime CreateDatetime
        {
            get => create_datetime.ToDateTime();
            set => create_datetime = value.ToDateText();
        }

        public List ShallowCopy() => (List)MemberwiseClone();
    }
}
