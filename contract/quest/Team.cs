/*
 * Holds the player's teams by number, each with separate lists of character and memory cards whose
 * entries are objects carrying only an id.
 */
namespace KITRA.Network.Response;

/// <summary>The player's battle teams.</summary>
public class Team : ResponseBase
{
    public int max_no;
    public List[]? list;

    public class List
    {
        public int no;
        public string name = "";
        public CharaIdList[] chara_id_list = [];
        public MemoryIdList[] memory_id_list = [];

        public class CharaIdList
        {
            public int id;
        }

        public class MemoryIdList
        {
            public int id;
        }
    }
}
