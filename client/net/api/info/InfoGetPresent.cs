namespace KITRA.Network.Api;

using KITRA.Network.Response;

/// <summary>Receives presents.</summary>
public class InfoGetPresent : Base<InfoGetPresent.PostData, InfoGetPresent.ResponseData>
{
    public override string ApiPath => "info/getPresent";
    public override bool OnlyReads => false;

    public class PostData : PostBase
    {
        public Present[] present = [];
    }

    public class Present
    {
        public int present_id;
    }

    public class ResponseData : ApiResponseBase
    {
        public Item item = new();
        public Fragment fragment = new();
        public CharaCard chara_card = new();
        public MemoryCard memory_card = new();
        public PresentResult present_result = new();
        public Collection collection = new();
    }
}
