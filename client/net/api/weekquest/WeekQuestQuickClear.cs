/*
 * Sends weekQuest/quickClear and receives the same five blocks as WeekQuestEnd, without a start
 * before it. As a WeekQuestPayment it counts as spending and has its own text for a refusal on an
 * outdated map.
 */
namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Clears an order without playing it.</summary>
public class WeekQuestQuickClear : WeekQuestPayment<WeekQuestQuickClearRequest, WeekQuestQuickClear.ResponseData>
{
    public override string ApiPath => "weekQuest/quickClear";

    public class ResponseData : ApiResponseBase
    {
        public WeekQuestMap week_quest_map = new();
        public WeekQuestResult week_quest_result = new();
        public Item item = new();
        public Fragment fragment = new();
        public WeekQuestSave week_quest_save = new();
    }
}
