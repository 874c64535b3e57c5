/*
 * Collects the entries posted in each chat, with one record per scenario code. The Add methods
 * append to a record's log, each filling only the fields its type uses and leaving the rest at
 * their defaults. ScenarioValueFactory turns a whole record into JSON for the server, and
 * RestoreFromScenarioSave puts the one read back into the dictionary.
 */
namespace KITRA.Adv.Data;

/// <summary>What was posted in each chat. The save file does not hold it: after a restart it comes from the server.</summary>
public class ChatData
{
    public enum LogType
    {
        None,
        Message,
        Image,
        Movie,
        Stamp,
        StageDirection,
    }

    /// <summary>One posted entry.</summary>
    public sealed class LogBase
    {
        /// <summary>
        /// Tells which of the other fields carry content, as one class serves all kinds of entry.
        /// </summary>
        public LogType type;
        public int charaId;
        public string name = "";
        public string message = "";
        public string image = "";
        public int purchaseCost;
        public string thumbnailImage = "";
        public string checkPoint = "";
    }

    /// <summary>The record of one chat.</summary>
    public sealed class Data
    {
        /// <summary>The resume point: the last row that has been posted.</summary>
        public int executeCommandId;
        public Sns snsData = new();
        public List<LogBase> logs = [];
        public List<int> selectedId = [];

        /// <summary>
        /// Depends on the log alone, so a record with a resume point but no entries still counts as
        /// being at its first message.
        /// </summary>
        public bool IsFirstMessage => logs.Count == 0;

        public void AddMessage(int charaId, string name, string message) =>
            logs.Add(
                new()
                {
                    type = LogType.Message,
                    charaId = charaId,
                    name = name,
                    message = message,
                }
            );

        public void AddImage(int charaId, string name, string image, int purchaseCost, string checkPoint) =>
            logs.Add(
                new()
                {
                    type = LogType.Image,
                    charaId = charaId,
                    name = name,
                    image = image,
                    purchaseCost = purchaseCost,
                    checkPoint = checkPoint,
                }
            );

        /// <summary>
        /// Takes the same values as an image plus a thumbnail; the movie itself goes into the image
        /// field, so readers must check the type before using it.
        /// </summary>
        public void AddMovie(
            int charaId,
            string name,
            string image,
            int purchaseCost,
            string thumbnailImage,
            string checkPoint
        ) =>
            logs.Add(
                new()
                {
                    type = LogType.Movie,
                    charaId = charaId,
                    name = name,
                    image = image,
                    purchaseCost = purchaseCost,
                    thumbnailImage = thumbnailImage,
                    checkPoint = checkPoint,
                }
            );

        public void AddStamp(int charaId, string name, string image) =>
            logs.Add(
                new()
                {
                    type = LogType.Stamp,
                    charaId = charaId,
                    name = name,
                    image = image,
                }
            );

        /// <summary>
        /// Has no speaker: charaId stays 0 and name empty, and the text shares the message field
        /// with ordinary messages.
        /// </summary>
        public void AddStageDirection(string text) => logs.Add(new() { type = LogType.StageDirection, message = text });

        /// <summary>The last entry as JSON; empty without one.</summary>
        public string GetLastMessage() => IsFirstMessage ? "" : Json.Write(logs[^1]);
    }

    public Dictionary<string, Data> datas { get; } = [];

    /// <summary>
    /// Replaces the chat's whole record rather than merging logs. When the save is null, lacks a
    /// chat record or holds a damaged one, the factory gives null and the record in memory stays. A
    /// result that is not null proves that scenarioSave is not null either, hence the "!".
    /// </summary>
    public void RestoreFromScenarioSave(Network.Response.ScenarioSave.List? scenarioSave)
    {
        if (ScenarioValueFactory.GetChatData(scenarioSave) is { } data)
            datas[scenarioSave!.code] = data;
    }
}
