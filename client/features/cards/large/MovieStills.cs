namespace KITRA.SceneContacts;

/// <summary>The moving stills that belong to cards.</summary>
static class MovieStills
{
    public static IEnumerable<(int CollectionId, MovieStillType Type)> Of(int cardId) =>
        from still in ResponseCache.MetaGetData?.master_movie_still.list ?? []
        where ResponseCache.MetaGetData!.GetCollection(still.collection_id)?.card_id == cardId
        select (still.collection_id, (MovieStillType)still.movie_still_type);

    public static bool IsWon(int collectionId) =>
        DressupCollectionManager.dressupList.Any(things =>
            things.MovieStillList?.Any(still => still.id == collectionId && still.is_get == 1) == true
        );
}
