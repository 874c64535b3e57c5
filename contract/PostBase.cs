namespace KITRA.Network.Api;

/// <summary>Opens every request body.</summary>
public class PostBase
{
    public int player_id;
    public string session_id = "";
    public int version_id,
        app_version;
    public string local_time = "";
    public int server_type;
    public string check_sum = "",
        debug_text = "",
        log_text = "";

    /// <summary>Stays the same when the call is sent again: by it the server knows a repetition.</summary>
    public int request_counter;
    public int tutorial_type,
        tutorial_step;
    public string cdn_version = "";
}
