namespace KITRA.SceneMission;

public sealed partial class MissionCardListModal
{
    /// <summary>One reward of the list, with what gives it.</summary>
    public class MissionCardListModalData
    {
        public CardDataManager.CharaCardData? chara;
        public CardDataManager.MemoryCardData? memory;
        public int card_type;
        public string? missionName = "";
        public string missionHead = "";
        public int collectionId;
    }
}
