/*
 * Wraps the collection row of one character and answers what is in use, what is owned but not yet
 * looked at, and which thing has a given id. All picks the array for a kind, and Used and Find
 * search it, so the typed getters and the setters rest on these three. A choice is kept as is_set
 * on the things themselves: changing it clears the old mark and sets the new one in the shared
 * row. Without a row the lists are null, All gives an empty array and the ids are -1.
 */
namespace KITRA.Data;

using Things = KITRA.Network.Response.Collection.List;

public static partial class DressupCollectionManager
{
    /// <summary>The collection of one character.</summary>
    public sealed class DressupCollectionData : Entry<Things>
    {
        /// <summary>
        /// Still is left out because All gives the same array for it as for MovieStill; with both
        /// here, each new still would count twice.
        /// </summary>
        static readonly CollectionType[] kinds =
        [
            CollectionType.Voice,
            CollectionType.Costume,
            CollectionType.Image,
            CollectionType.Bgm,
            CollectionType.MovieStill,
        ];

        public int CharacterID => Data?.id ?? -1;
        public Things.CostumeList[]? CostumeList => Data?.costume_list;
        public Things.HomeBgmList[]? BgmList => Data?.home_bgm_list;
        public Things.HomeImageList[]? ImageList => Data?.home_image_list;
        public Things.VoiceList[]? VoiceList => Data?.voice_list;
        public Things.MovieStillList[]? MovieStillList => Data?.movie_still_list;

        // -1 when nothing is in use.
        public int CurrentCostumeID => Used(CollectionType.Costume)?.id ?? -1;
        public int CurrentBgmID => Used(CollectionType.Bgm)?.id ?? -1;
        public int CurrentImageID => Used(CollectionType.Image)?.id ?? -1;
        public int CurrentMovieStillID => Used(CollectionType.MovieStill)?.id ?? -1;

        /// <summary>
        /// The cast holds because All returns the costume array for this kind; the kind and the
        /// type must be changed together.
        /// </summary>
        public Things.CostumeList? Costume(int collection_id) => (Things.CostumeList?)Find(CollectionType.Costume, collection_id);

        public Things.HomeBgmList? Bgm(int collection_id) => (Things.HomeBgmList?)Find(CollectionType.Bgm, collection_id);

        public Things.HomeImageList? Image(int collection_id) => (Things.HomeImageList?)Find(CollectionType.Image, collection_id);

        public Things.VoiceList? Voice(int collection_id) => (Things.VoiceList?)Find(CollectionType.Voice, collection_id);

        public void UpdateCostumeSetInfo(int id) => Change(CollectionType.Costume, id);

        public void UpdateBgmSetInfo(int id) => Change(CollectionType.Bgm, id);

        public void UpdateImageSetInfo(int id) => Change(CollectionType.Image, id);

        /// <summary>An id that is not there leaves the character without a still.</summary>
        public void UpdateMovieStillSetInfo(int still_id)
        {
            // The old mark goes first. If still_id is the one already in use, the same thing is
            // cleared and then set again, so it stays in use.
            if (Used(CollectionType.MovieStill) is { } before)
                before.is_set = 0;
            if (Find(CollectionType.MovieStill, still_id) is { } next)
                next.is_set = 1;
        }

        public void UpdateViewCollection(int collection_id, int collection_type)
        {
            if (Find((CollectionType)collection_type, collection_id) is { } thing)
                thing.is_view = 1;
        }

        public int NewViewCollectionCount()
        {
            var count = 0;
            // Counts a thing only when it is owned and not yet seen; things the player lacks do
            // not raise the number.
            foreach (var kind in kinds)
            foreach (var thing in All(kind))
                if (thing is { is_get: 1, is_view: 0 })
                    count++;
            return count;
        }

        /// <summary>There is always a costume, a picture and music: an id that is not there changes nothing.</summary>
        void Change(CollectionType kind, int id)
        {
            // Both things are looked up before either is touched, so a failed search cannot leave
            // the character with nothing in use.
            if (Used(kind) is not { } before || Find(kind, id) is not { } next)
                return;
            before.is_set = 0;
            next.is_set = 1;
        }

        Things.Thing[] All(CollectionType kind) =>
            kind switch
            {
                CollectionType.Voice => VoiceList,
                CollectionType.Costume => CostumeList,
                CollectionType.Image => ImageList,
                CollectionType.Bgm => BgmList,
                CollectionType.MovieStill or CollectionType.Still => MovieStillList,
                _ => (Things.Thing[]?)null,
            } ?? [];

        Things.Thing? Used(CollectionType kind) => Array.Find(All(kind), x => x.is_set == 1);

        /// <summary>
        /// Ids are searched within one kind only, and the first match is returned, or null.
        /// </summary>
        internal Things.Thing? Find(CollectionType kind, int id)
        {
            foreach (var thing in All(kind))
                if (thing.id == id)
                    return thing;
            return null;
        }
    }
}
