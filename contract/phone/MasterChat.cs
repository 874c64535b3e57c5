namespace KITRA.Network.Response;

/// <summary>Chats of the messenger.</summary>
public partial class MasterChat : PagedTable<MasterChat.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public partial class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_chat";
        int IMaster.Key => collection_id;

        public int collection_id;
        public string title = "";
        public int scenario_id,
            room_id,
            is_photo,
            is_movie;
        public string default_message = "",
            last_message = "";
    }
}
