namespace KITRA.Network.Api;

/// <summary>Saves the edited teams.</summary>
public class QuestSetTeam : Base<QuestSetTeam.PostData, QuestSetTeam.ResponseData>
{
    public override string ApiPath => "quest/setTeam";

    public class PostData : PostBase
    {
        public Team[] team = [];
    }

    public class Team
    {
        public int team_no;
        public string title = "";
        public CharaCard[] chara_card = [];
        public MemoryCard[] memory_card = [];
    }

    public class MemoryCard
    {
        public int no,
            card_id;
    }

    public class CharaCard
    {
        public int no,
            card_id;
    }

    public class ResponseData : ApiResponseBase;
}
