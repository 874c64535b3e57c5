namespace GameServer;

using System.Globalization;
using System.Text;

/// <summary>The player's public face: name, birthday, words, icon and frame.</summary>
static class Profile
{
    public const int NoFrame = 80000;
    const int IntroductionRoom = 200;

    /// <summary>The longest emoji, a couple with two skin tones, takes this many.</summary>
    const int MostBytesALetter = 35;

    public static void Add(Dictionary<string, Handler> routes)
    {
        routes["user/setUserName"] = SetName;
        routes["user/setUserIntroduction"] = call =>
        {
            var introduction = call.Read<UserSetUserIntroductionRequest>().introduction;
            var user = call.Player.Get<User>();
            user.introduction = Allowed(call, introduction, IntroductionRoom, isAddressForbidden: true);
            return new() { user.Record() };
        };
        routes["user/setIcon"] = call =>
        {
            call.Player.Get<User>().set_icon_collection_id = Own(
                call,
                call.Read<UserSetIconRequest>().collection_id,
                CollectionType.Icon
            );
            return [];
        };
        routes["user/setIconFrame"] = call =>
        {
            var id = call.Read<UserSetIconFrameRequest>().collection_id;
            call.Player.Get<User>().set_frame_collection_id = id == NoFrame ? NoFrame : Own(call, id, CollectionType.Frame);
            return [];
        };
        routes["user/getIconList"] = GetIcons;
        routes["user/viewTerm"] = call =>
        {
            Terms.Agree(call);
            return [];
        };
        routes["system/ngWordCheck"] = call =>
        {
            var request = call.Read<SystemNgWordCheckRequest>();
            return new() { new NgCheck { is_ok = IsAllowed(call.Game, request.word, request.is_address_check == 1) ? 1 : 0 } };
        };
    }

    /// <summary>Normalising takes quadratic time for long runs of marks, and throws on U+FFFE: test this first.</summary>
    static bool IsSane(string text, int room) =>
        Encoding.UTF8.GetByteCount(text) <= room * MostBytesALetter && !text.Contains('\uFFFE');

    /// <summary>Takes out what does not print and cuts the text to its room; one that no keyboard would give is refused.</summary>
    public static string Clean(string text, int room)
    {
        if (!IsSane(text, room))
            throw new Refusal(AppStatus.Ignore, "the text is far too long or no Unicode");
        var clean = new StringBuilder();
        foreach (var rune in text.Normalize().EnumerateRunes())
            if (
                Rune.GetUnicodeCategory(rune)
                    is not (UnicodeCategory.Control or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned)
                || rune.Value == '\n'
            )
                clean.Append(rune.ToString());
        var info = new StringInfo(clean.ToString().Trim());
        return info.LengthInTextElements <= room ? info.String : info.SubstringByTextElements(0, room);
    }

    /// <summary>A text of nothing but marks and fillers would stand as a gap in the others' lists.</summary>
    static bool IsVisible(string text)
    {
        const string fillers = "\u115F\u1160\u2800\u3164\uFFA0"; // they count as letters or symbols
        return text.Trim() == ""
            || text.EnumerateRunes()
                .Any(rune =>
                    (Rune.IsLetterOrDigit(rune) || Rune.IsSymbol(rune) || Rune.IsPunctuation(rune))
                    && !fillers.Contains(rune.ToString(), StringComparison.Ordinal)
                );
    }

    /// <summary>Words that nobody should read in a name, from the file word.json; introductions also hide addresses.</summary>
    static bool IsAllowed(Game game, string text, bool isAddressForbidden)
    {
        if (!IsSane(text, IntroductionRoom) || !IsVisible(text))
            return false;
        var folded = text.Normalize(NormalizationForm.FormKC).ToLowerInvariant();
        return !game.Rules.Get<List<string>>("word").Exists(folded.Contains)
            && !(isAddressForbidden && (folded.Contains("http") || folded.Contains("www.") || folded.Contains('@')));
    }

    static string Allowed(Call call, string wished, int room, bool isAddressForbidden)
    {
        var text = Clean(wished, room);
        return IsAllowed(call.Game, text, isAddressForbidden)
            ? text
            : throw new Refusal(AppStatus.Ignore, "the text holds forbidden words");
    }

    static Answer SetName(Call call)
    {
        var request = call.Read<UserSetUserNameRequest>();
        var name = Allowed(call, request.name, 12, isAddressForbidden: false);
        if (name == "")
            throw new Refusal(AppStatus.Ignore, "a name is needed");
        var user = call.Player.Get<User>();
        user.name = name;
        // The birthday is asked once; its year means nothing.
        if (
            user.birth_day == ""
            && DateTimeOffset.TryParse(
                request.birthday,
                CultureInfo.InvariantCulture,
                DateTimeStyles.AssumeUniversal,
                out var birthday
            )
        )
        {
            user.birth_day = Wire.Date(birthday);
            user.birth_day_month = birthday.Month;
            user.birth_day_date = birthday.Day;
            LoginBonuses.Stamp(call, daysAway: 0); // it may be today
        }
        return new() { user.Record() };
    }

    static int Own(Call call, int id, CollectionType type) =>
        call.Game.Tables.Get<MasterCollection.List>(id).Type == type && call.Player.Get<Wardrobe>().Has(id)
            ? id
            : throw new Refusal(AppStatus.Ignore, $"{id} is not owned");

    static Answer GetIcons(Call call)
    {
        var user = call.Player.Get<User>();
        var wardrobe = call.Player.Get<Wardrobe>();
        T[] Of<T>(CollectionType type, int current)
            where T : Icon.List, new() =>
            [
                .. call
                    .Game.Tables.All<MasterCollection.List>()
                    .Where(entry => entry.Type == type)
                    .Select(
                        (entry, i) =>
                        {
                            var owned = wardrobe.Owned.GetValueOrDefault(entry.collection_id);
                            return new T
                            {
                                id = entry.collection_id,
                                is_get = owned != null || entry.collection_id == NoFrame ? 1 : 0,
                                is_set = entry.collection_id == current ? 1 : 0,
                                get_datetime = owned?.got ?? "",
                                is_new = owned is { seen: 0 } ? 1 : 0,
                                sort_no = i + 1,
                            };
                        }
                    ),
            ];
        return new()
        {
            new Icon
            {
                list = Of<Icon.List>(CollectionType.Icon, user.set_icon_collection_id),
                frame = Of<Icon.Frame>(CollectionType.Frame, user.set_frame_collection_id),
            },
            Access.OfCollections(call),
        };
    }
}
