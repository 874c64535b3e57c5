namespace KITRA.Network.Response;

/// <summary>All that can be collected: costumes, pictures, music, calls, chats.</summary>
public class MasterCollection : PagedTable<MasterCollection.List>
{
    public List[]? list;
    protected override List[]? Rows
    {
        get => list;
        set => list = value;
    }

    public class List : PagedRow, IMaster
    {
        static string IMaster.Table => "master_collection";
        int IMaster.Key => collection_id;

        public int collection_id,
            collection_type;
        public string collection_code = "",
            title = "";
        public int card_id,
            card_type;
        public string release_datetime = "",
            close_datetime = "";
        public Characters[] characters = [];

        public CollectionType Type => (CollectionType)collection_type;
        public int CardType => card_type;

        /// <summary>The character it shows; a chat of several shows none.</summary>
        public int GetCharaId() =>
            characters.Length == 0 || collection_type == (int)CollectionType.Chat && characters.Length > 1
                ? 0
                : characters[0].chara_id;

        public class Characters
        {
            public int chara_id;
        }
    }
}

/// <summary>Costumes.</summary>
public class MasterCostume : PlainTable<MasterCostume.List>
{
    public class List
    {
        public int collection_id,
            character_id,
            touch_type;
    }
}

/// <summary>Backgrounds of the home screen.</summary>
public class MasterHomeImage : PlainTable<MasterHomeImage.List>
{
    public class List
    {
        const int MultiLayer = 5;

        public int collection_id,
            background_type,
            effect_type;
        public string texture_image = "";
        public AnimationList[] animation_list = [];

        public bool IsMultiBg => background_type == MultiLayer;

        public class AnimationList
        {
            public int layer_type,
                layer_no,
                speed_type,
                direction_type,
                position_type;
        }
    }
}

/// <summary>Music of the home screen.</summary>
public class MasterHomeBgm : PlainTable<MasterHomeBgm.List>
{
    public class List
    {
        public int collection_id;
    }
}

/// <summary>Frames around profile icons.</summary>
public class MasterFrame : PlainTable<MasterFrame.List>
{
    public class List
    {
        public int id,
            collection_id;
        public string frame_code = "";
        public int is_effect;

        public bool IsEffect => is_effect != 0;
    }
}

/// <summary>Profile icons.</summary>
public class MasterIcon : PlainTable<MasterIcon.List>
{
    public class List
    {
        public int id,
            collection_id;
        public string icon_code = "";
        public int character_id;
    }
}

/// <summary>Still pictures.</summary>
public class MasterStill : PlainTable<MasterStill.List>
{
    public class List
    {
        public int collection_id,
            character_id;
    }
}

/// <summary>Still pictures that move.</summary>
public class MasterMovieStill : PlainTable<MasterMovieStill.List>
{
    public class List : IMaster
    {
        static string IMaster.Table => "master_movie_still";
        int IMaster.Key => collection_id;

        public int collection_id,
            movie_still_type;
    }
}

/// <summary>Sets of voices.</summary>
public class MasterVoice : PlainTable<MasterVoice.List>
{
    public class List
    {
        public int collection_id,
            character_id;
    }
}

/// <summary>Where the apps stand on the home screen.</summary>
public class MasterHomeIcon : PlainTable<MasterHomeIcon.List>
{
    public int MaxPageNo => list is { Length: > 0 } ? Math.Max(0, list.Max(x => x.page)) : 0;

    public List[] GetByPage(int page) => [.. (list ?? []).Where(x => x.page == page)];

    public class List
    {
        public int type,
            sort,
            page;

        public HomeIcon AppType => (HomeIcon)type;
    }
}
