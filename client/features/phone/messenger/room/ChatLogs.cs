namespace KITRA.Chat.Room;

using KITRA.Adv;
using KITRA.Adv.Commands;
using KITRA.Adv.Data;
using KITRA.Network.Api;
using Timeline = KITRA.Network.Response.Chat.TimelineList;
using Wait = Engine.Wait;

/// <summary>Finds the records of what chats have posted, and writes those of skipped chats from their scripts.</summary>
public static class ChatLogs
{
    /// <summary>Ends a script that jumps in circles.</summary>
    const int MaxRows = 10_000;

    /// <summary>The server's record of a chat; null if it has none or a damaged one, and the chat starts anew.</summary>
    public static ChatData.Data? Load(string scenarioCode)
    {
        var local = SaveData.Instance.chatData;
        local.datas.Remove(scenarioCode);
        local.RestoreFromScenarioSave(ScenarioSaveDataManager.GetByScenarioCode(scenarioCode));
        var log = local.datas.GetValueOrDefault(scenarioCode);
        return log is { logs.Count: > 0, selectedId: not null } && !log.logs.Contains(null!) ? log : null;
    }

    /// <summary>The outcome is the record of an older chat, if there is one. A skipped chat's is made now and sent to the server, unless that has all of it.</summary>
    public static IEnumerator Fetch(string scenarioCode, Timeline.Chat chat)
    {
        if (ScenarioSaveDataManager.GetByScenarioCode(scenarioCode) == null)
        {
            yield return Adv.Manager.ScenarioStartApi(scenarioCode, null, false, "");
            yield return Wait.While(NetworkManager.ExistQueue<ScenarioStart>);
        }
        var log = Load(scenarioCode);
        if (chat.is_skip != 0)
        {
            var load = new AssetLoader().LoadScript(scenarioCode);
            yield return load;
            if (load.GetAsset<ScriptData>() is { } script)
            {
                log ??= new();
                var player = new Main { scenarioCode = scenarioCode, script = script };
                player.Init(new());
                var known = log.logs.Count;
                yield return CreateChatLog(script, log, player);
                log.snsData.SetUsersFromScript(script);
                if (log.logs.Count > known)
                {
                    var end = new ScenarioEndRequest
                    {
                        progress = log.executeCommandId,
                        is_skip = chat.is_skip,
                        last_message = log.GetLastMessage(),
                        scenario_value = [ScenarioValueFactory.ScenarioEndChatData(log)],
                    };
                    yield return Adv.Manager.ScenarioEndApi(scenarioCode, end);
                }
            }
        }
        yield return new Outcome(log);
    }

    /// <summary>Writes the rest of a chat into its record without showing it, and leaves the script before the chat's end.</summary>
    public static IEnumerator CreateChatLog(ScriptData script, ChatData.Data chatData, Main main)
    {
        // A row's id is its position plus one, so this is the row after the last recorded one.
        script.Progress = chatData.executeCommandId;
        for (var rows = 0; rows < MaxRows && script.CurrentCommand is { commandName: not "sns_end" } row; rows++)
        {
            if (row.id > 0 && CommandList.CreateInstance(row.commandName) is { } handler)
            {
                handler.Init(main);
                handler.SetCommand(row);
                yield return handler.ExecForChatLog(chatData);
            }
            script.Progress++;
        }
        script.Progress--;
    }

    /// <summary>Posts a recorded entry again, above all others; null for an unknown kind.</summary>
    public static IEnumerator? Repost(Main main, ChatData.LogBase entry)
    {
        T Post<T>(T post)
            where T : SnsPost
        {
            post.Init(main);
            post.charaId = entry.charaId;
            post.name = entry.name;
            return post;
        }
        return entry.type switch
        {
            ChatData.LogType.Message => Post(new SnsText { text = entry.message }).ExecuteText(false, true, false),
            ChatData.LogType.Image => Post(
                    new SnsImage
                    {
                        image = entry.image,
                        purchaseCost = entry.purchaseCost,
                        checkPoint = entry.checkPoint,
                    }
                )
                .ExecuteImage(false, true, false),
            ChatData.LogType.Movie => Post(
                    new SnsMovie
                    {
                        moviePath = entry.image,
                        thumbnailPath = entry.thumbnailImage,
                        purchaseCost = entry.purchaseCost,
                        checkPoint = entry.checkPoint,
                    }
                )
                .ExecuteMovie(false, true, false),
            ChatData.LogType.Stamp => Post(new SnsStamp { image = entry.image }).ExecuteStamp(false, true, false),
            ChatData.LogType.StageDirection => Post(new SnsMessage { text = entry.message }).ExecuteMessage(false, true),
            _ => null,
        };
    }
}
