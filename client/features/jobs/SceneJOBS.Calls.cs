namespace KITRA.SceneJOBS;

using KITRA.Common.Loading;
using KITRA.Network.Api;

// The three server calls of the jobs app.
public sealed partial class SceneJOBS
{
    /// <summary>Fetches the list unless it is on its way: levels, stories and VIP open shops and slots while the player is elsewhere.</summary>
    public static IEnumerator CallGetJobListApi(bool bAsync)
    {
        if (NetworkManager.ExistQueue<InfoGetJobList>())
            yield return Wait.While(NetworkManager.ExistQueue<InfoGetJobList>);
        else
            yield return new InfoGetJobList().Send(bAsync);
    }

    /// <summary>Has a result if the job has begun. Ids of 0 stand for empty slots.</summary>
    public static IEnumerator CallJobSetApi(int[] characters, int job_id, bool is_draw_loading)
    {
        var api = new InfoSetJob { post_data = { job_id = job_id } };
        api.post_data.character =
        [
            .. characters.Where(id => id > 0).Select(id => new InfoSetJobRequest.Character { character_id = id }),
        ];
        if (api.post_data.character.Length == 0)
            yield break;
        yield return Send(api, is_draw_loading);
        if (api.Status == Status.Success)
            yield return Outcome.True;
    }

    /// <summary>Afterwards the store has a current result, unless the call failed.</summary>
    public static IEnumerator CallJobResultApi(int job_id, bool is_draw_loading)
    {
        JobDataManager.SetBeforeCharaData(job_id);
        return Send(new InfoReceiveJob { post_data = { job_id = job_id } }, is_draw_loading);
    }

    static IEnumerator Send(Base api, bool withOverlay)
    {
        yield return withOverlay ? api.SendCovered() : api.Send(QueueType.Sync);
    }
}
