namespace KITRA.Network.Response;

/// <summary>Events for a time.</summary>
public class MasterEvent : PlainTable<MasterEvent.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_event";
        int IMaster.Key => id;

        public int id;
        public string code = "";
        public int type,
            character_id,
            is_launcher,
            effect_type;
        public string texture = "",
            text_period_color = "";
        public int animation_type;
        public string title = "",
            long_title = "",
            icon = "",
            start = "",
            end = "",
            next_start = "";
        public string EventTop_Header_Path => $"EventTop_Header_{code}";
        public string EventTop_TitleBase01_Path => $"EventTop_TitleBase01_{code}";
        public string EventTop_TitleBase02_Path => $"EventTop_TitleBase02_{code}";
        public string Anniversary_StarA_Path => $"EventBanner/{code}/Anniversary_Star_A_{code}";
        public string Anniversary_StarB_Path => $"EventBanner/{code}/Anniversary_Star_B_{code}";
        public string Anniversary_FlagL_Path => $"EventBanner/{code}/Anniversary_Flag_L_{code}";
        public string Anniversary_FlagR_Path => $"EventBanner/{code}/Anniversary_Flag_R_{code}";
    }
}
