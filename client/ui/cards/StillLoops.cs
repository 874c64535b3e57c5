namespace KITRA.Common.Card;

using Kind = KITRA.Util.Still.StillUtil.AnimationKind;

/// <summary>Which picture a kind of moving still belongs to, and the clips that it plays in turn.</summary>
public static class StillLoops
{
    public static int ImageNo(MovieStillType type) => type is >= MovieStillType.AfterN and <= MovieStillType.AfterNAB ? 1 : 0;

    public static Kind[] Of(MovieStillType type) =>
        type switch
        {
            MovieStillType.BeforeNA or MovieStillType.AfterNA => [Kind.Wait, Kind.A],
            MovieStillType.BeforeNB or MovieStillType.AfterNB => [Kind.Wait, Kind.B],
            MovieStillType.BeforeNAB or MovieStillType.AfterNAB => [Kind.Wait, Kind.A, Kind.Wait, Kind.B],
            _ => [Kind.Wait],
        };

    /// <summary>Of the card's stills that fit the picture, the last one counts; empty if none fits.</summary>
    public static Kind[] OfCard(int cardId, int imageNo)
    {
        Kind[] loop = [];
        var master = ResponseCache.MetaGetData;
        foreach (var collection in master?.GetCollections((int)CollectionType.MovieStill) ?? [])
        {
            if (collection.card_id != cardId)
                continue;
            if (master!.master_movie_still.list?.FirstOrDefault(x => x.collection_id == collection.collection_id) is not { } row)
                continue;
            var type = (MovieStillType)row.movie_still_type;
            if (type is < MovieStillType.BeforeN or > MovieStillType.AfterNAB || ImageNo(type) == imageNo)
                loop = Of(type);
        }
        return loop;
    }
}
