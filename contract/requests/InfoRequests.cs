/*
 * Defines the data sent with calls for home data, movies, missions, jobs, login bonuses, popups
 * and notices. The classes are plain data: the caller fills them, numbers left alone stay 0 and
 * strings stay empty. Where several things can be named at once, an array of small nested objects
 * takes the place of a single id.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class InfoBreakMovieRequest : PostBase
{
    public int movie_id,
        progress;
}

public class InfoClosePopupRequest : PostBase
{
    public int popup_id;
}

public class InfoEndMovieRequest : PostBase
{
    public int movie_id,
        progress;
}

public class InfoGetHomeDataRequest : PostBase
{
    public int push_id;
    /// <summary>
    /// Both start empty rather than null, so whoever reads the body finds a string even when the
    /// caller sets none.
    /// </summary>
    public string hash = "",
        receipt = "";
    public int is_pre_popup,
        is_pre_promotion;
}

public class InfoGetJobListRequest : PostBase
{
    public string receipt = "";
}

public class InfoGetLoginBonusListRequest : PostBase
{
    public string receipt = "";
}

public class InfoGetMissionListRequest : PostBase
{
    public int mission_id;
}

public class InfoGetMovieInfoRequest : PostBase
{
    public int movie_id;
}

public class InfoGetPresentRequest : PostBase
{
    /// <summary>
    /// Each present is wrapped in an object of its own, so one request can name several; left
    /// unset, the array is empty and names none.
    /// </summary>
    public Present[] present = [];

    public class Present
    {
        public int present_id;
    }
}

public class InfoGetTargetAccessRequest : PostBase
{
    public int scene_type,
        card_id;
}

public class InfoGetTitleInfoRequest : PostBase
{
    public int language_id,
        platform_id;
}

public class InfoReceiveHuntEventRewardRequest : PostBase
{
    public HuntEventReward[] hunt_event_reward = [];

    public class HuntEventReward
    {
        /// <summary>
        /// Page and reward are given as a pair per entry, so one request can name rewards from
        /// different pages.
        /// </summary>
        public int page_no,
            reward_id;
    }
}

public class InfoReceiveJobRequest : PostBase
{
    public int job_id;
    public string receipt = "";
}

public class InfoReceiveLoginBonusListRequest : PostBase
{
    public int login_bonus_id;
    public string receipt = "";
}

public class InfoReceiveMissionRequest : PostBase
{
    public Mission[] mission = [];

    public class Mission
    {
        /// <summary>
        /// Missions are named here by mission_order_id, whereas InfoGetMissionListRequest takes a
        /// mission_id. Both are ints, so the compiler won't catch a mix-up.
        /// </summary>
        public int mission_order_id;
    }
}

public class InfoSetJobRequest : PostBase
{
    public Character[] character = [];
    public int job_id;

    public class Character
    {
        public int character_id;
    }
}

public class InfoSetLocalNotificationRequest : PostBase
{
    public int local_notification_id;
}

public class InfoSetToastRequest : PostBase
{
    public int toast_type,
        toast_id;
    /// <summary>
    /// A time held as text, so the caller has to format it before setting it.
    /// </summary>
    public string toast_datetime = "";
}

public class InfoStartMovieRequest : PostBase
{
    public int movie_id,
        progress;
}

public class InfoViewEventUrlRequest : PostBase
{
    public int event_id;
}

public class InfoViewInfoRequest : PostBase
{
    public int info_id;
}

public class InfoViewLocalNotificationRequest : PostBase
{
    public int local_notification_id;
}

public class InfoViewMissionRequest : PostBase
{
    public int mission_tab_id;
}

public class InfoViewMovieRequest : PostBase
{
    public int movie_id;
}

public class InfoViewPopupRequest : PostBase
{
    public int popup_id;
}

public class InfoViewSaleRequest : PostBase
{
    public int sale_id;
}

public class InfoViewToastRequest : PostBase
{
    public int toast_type,
        toast_id,
        view_type;
}
