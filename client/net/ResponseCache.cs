namespace KITRA.Network;

using KITRA.Network.Api;
using KITRA.Network.Response;

/// <summary>The last good answer of every call, and with it the master data.</summary>
public static partial class ResponseCache
{
    static readonly Dictionary<Type, ApiResponseBase?> answers = [];

    public static void Set(Api.Base? api)
    {
        if (api?.Response is { } answer)
            answers[answer.GetType()] = answer;
    }

    public static void Reset() => answers.Clear();

    static T? Get<T>()
        where T : ApiResponseBase => (T?)answers.GetValueOrDefault(typeof(T));

    static void Set<T>(T? answer)
        where T : ApiResponseBase => answers[typeof(T)] = answer;

    // Look-ups that may come before there is master data.
    public static MasterCharacter.List? GetMasterCharacterFromNo(int charaNo) => MetaGetData?.GetCharacterFromNo(charaNo);

    public static MasterCharacter.List? GetMasterCharacterFromId(int charaId) => MetaGetData?.GetCharacterFromId(charaId);

    public static MasterSnsRoom.List? GetMasterSnsRoom(int roomId) => MetaGetData?.GetSnsRoom(roomId);

    public static MasterBanner.List? GetMasterBanner(int bannerId) => MetaGetData?.GetBanner(bannerId);

    public static MasterQuest.List? GetMasterQuest(int questId) => MetaGetData?.GetQuest(questId);

    public static MasterItem.List? GetMasterItem(int itemId) => MetaGetData?.GetItem(itemId);

    public static MasterScenario.List? GetMasterScenario(int scenarioId) => MetaGetData?.GetScenario(scenarioId);

    public static MasterGacha.List? GetMasterGacha(int gachaId) => MetaGetData?.GetGacha(gachaId);

    public static MasterBattleStage.List? GetBattleStage(int partId) => MetaGetData?.GetBattleStage(partId);

    public static MasterEvent.List? GetMasterEvent(int eventID) => MetaGetData?.GetMasterEvent(eventID);

    public static MasterHomeImage.List? GetMasterHomeImage(int collection_id) => MetaGetData?.GetMasterHomeImage(collection_id);

    public static MasterStill.List? GetMasterStill(int collection_id) => MetaGetData?.GetMasterStill(collection_id);

    public static MasterCollection.List? GetMasterCollection(int collection_id) => MetaGetData?.GetCollection(collection_id);
}
