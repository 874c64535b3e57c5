/*
 * Defines the data sent with character calls: plain fields that the caller fills, in some requests
 * with a list of ids beside a single one.
 */
namespace KITRA.Network.Api;

// Bodies of the calls whose path begins with this word.

public class CharacterInsertChatRequest : PostBase
{
    public int collection_id;
}

public class CharacterSelectCollectionRequest : PostBase
{
    public int collection_id;
    public Collection[] collection = [];

    /// <summary>
    /// Distinct from the Collection nested in CharacterSetCharacterRequest despite the same shape,
    /// so an array made for one cannot be assigned to the other.
    /// </summary>
    public class Collection
    {
        public int id;
    }
}

public class CharacterSetCharacterRequest : PostBase
{
    public int character_id;
    public Collection[] collection = [];

    public class Collection
    {
        public int id;
    }
}

public class CharacterSetCollectionRequest : PostBase
{
    public int character_id,
        collection_id;
}

public class CharacterSetCurrentChatRequest : PostBase
{
    public int collection_id;
    public Colllection[] colllection = [];

    public class Colllection
    {
        public int id;
    }
}
