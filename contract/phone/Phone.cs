namespace KITRA.Network.Response;

/// <summary>The calls of each caller, and those that came in.</summary>
public class Phone : ResponseBase
{
    public List[]? list;
    public HistoryList[]? history_list;

    public class List
    {
        public int id;
        public Phone[] phone = [];

        public class Phone
        {
            public int id,
                sort_no,
                is_get,
                is_clear,
                is_lock,
                need_ll;
        }
    }

    public class HistoryList
    {
        public int id,
            sort_no,
            status,
            is_clear;
    }
}
