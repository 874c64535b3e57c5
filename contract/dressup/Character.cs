namespace KITRA.Network.Response;

/// <summary>The bond with each character.</summary>
public class Character : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id,
            lp,
            ll;
    }
}

/// <summary>What each character can wear, show and say.</summary>
public class Collection : ResponseBase
{
    public List[]? list;

    public class List
    {
        public int id;
        public CostumeList[] costume_list = [];
        public HomeImageList[] home_image_list = [];
        public HomeBgmList[] home_bgm_list = [];
        public VoiceList[] voice_list = [];
        public MovieStillList[] movie_still_list = [];

        /// <summary>One thing: whether the player has it, uses it and has looked at it. Voices are never in use.</summary>
        public abstract class Thing
        {
            public int id,
                is_get,
                is_set,
                is_view;
        }

        public class CostumeList : Thing;

        public class HomeImageList : Thing;

        public class HomeBgmList : Thing;

        public class VoiceList : Thing;

        public class MovieStillList : Thing;
    }
}

/// <summary>What each character wears and shows now.</summary>
public class CollectionSet : ResponseBase
{
    public List[]? list;

    public List? Get(int id) => list?.FirstOrDefault(x => x.id == id);

    public class List
    {
        public int id,
            set_costume_id,
            set_home_image_id,
            set_home_bgm_id,
            set_movie_still_id,
            set_still_id;
    }
}
