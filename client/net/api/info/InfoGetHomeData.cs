/*
 * Sends one request to info/getHomeData and takes the answer as a wide set of sections, from user
 * and items to popups and sales. Send fills in two request flags itself before handing over to the
 * base class, so callers need not set them. The sections start as empty objects, not null, until
 * an answer is read.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Refreshes nearly all of the player's state; sent when home opens.</summary>
public class InfoGetHomeData : Base<InfoGetHomeDataRequest, InfoGetHomeData.ResponseData>
{
    public override string ApiPath => "info/getHomeData";

    public override Operation Send(QueueType queueType)
    {
        // Both flags must be set before base.Send, which takes the request over; values a caller
        // put there are overwritten.
        post_data.is_pre_popup = 1;
        post_data.is_pre_promotion = 1;
        return base.Send(queueType);
    }

    public class ResponseData : ApiResponseBase
    {
        public Info info = new();
        public ServerSetting server_setting = new();
        public User user = new();
        public Character character = new();
        public Item item = new();
        public CollectionSet collection_set = new();
        public StartSuggestion start_suggestion = new();
        public PartSave part_save = new();
        public BattleSave battle_save = new();
        public Toast toast = new();
        public ToastSchedule toast_schedule = new();
        public Team team = new();
        public Present present = new();
        public SuggestionSave suggestion_save = new();
        public ReleaseEvent release_event = new();
        public PromotionTalk promotion_talk = new();
        public Sale sale = new();
        public EventIcon event_icon = new();
        public Popup popup = new();
        public EventBirthDay event_birth_day = new();
        public MovieSave movie_save = new();
        public Collection collection = new();
        public WeekQuestSave week_quest_save = new();
    }
}
