namespace KITRA.Network.Response;

/// <summary>The events that are open to the player.</summary>
public partial class ReleaseEvent : ResponseBase
{
    public List[]? list;

    public partial class List
    {
        public int id;
        public string title = "";
        public int info_id,
            status;
        public Text[] text = [];
        public string start = "",
            end = "";
        public int quest_id,
            difficult_type_id,
            chapter_no,
            is_open;
        public string url = "";
        public int is_url_view,
            is_hunt;
        public AppealCard appeal_card = new();
        public Hunt hunt = new();
        public Ranking ranking = new();
        public Scenario scenario = new();
        public Gacha gacha = new();

        /// <summary>Null where the answer does not speak of it: what is known of the boxes then stays.</summary>
        public BoxGacha? box_gacha;

        public class Text
        {
            public int page;
            public string message = "";
            public int revival_hide;
            public string start = "",
                end = "";
        }

        public class Scenario
        {
            public int scenario_id,
                is_clear;
        }

        public class Gacha
        {
            public int gacha_id;
        }
    }
}
