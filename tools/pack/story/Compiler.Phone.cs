namespace Pack.Story;

sealed partial class Compiler
{
    /// <summary>What is heard behind a caller: without it the line would be dead between two sentences.</summary>
    const string CallerAmbience = "ambience_backstage";

    bool DirectPhone(Cue cue)
    {
        switch (cue.Name, cue.Words)
        {
            case ("ring" or "dial", [var who]):
                Emit("phone_start", NumberOf(who), NameOf(who), cue.Name == "dial" ? 1 : 0);
                stage.IsInCall = true;
                break;
            // The ringing ends by itself when the player answers.
            case ("answer", []) when stage.IsInCall:
                if (stage.Ambience == null)
                    PlaySound(CallerAmbience, loops: true);
                break;
            case ("hang_up", []) when stage.IsInCall:
                Emit("phone_end");
                if (stage.Ambience == null)
                    Emit("stop_se", CallerAmbience);
                stage.IsInCall = false;
                break;
            case ("chat", ["off"]) when stage.IsInChat:
                Emit("sns_end");
                stage.IsInChat = false;
                break;
            case ("chat", [_]):
                OpenChat();
                break;
            default:
                return stage.IsInChat && DirectChat(cue);
        }
        return true;
    }

    void OpenChat()
    {
        string[] writers =
        [
            .. Entries
                .Skip(position)
                .TakeWhile(entry => entry is not Cue { Name: "chat" })
                .OfType<Speech>()
                .Select(speech => speech.Speaker)
                .Intersect(scripts.Cast.Select(person => person.Id)),
        ];
        var title = script.Play.Title;
        if (!scripts.Rooms.TryGetValue(script.Play.Id, out var room))
        {
            // A chat inside a story goes by its writer or by the troupe, not by the scene.
            room = scripts.RoomOf(writers);
            title = writers is [var writer] ? NameOf(writer) : room?.Title ?? title;
        }
        var members = room?.People ?? ["player", .. writers];
        var place = room is { Place: not "" } ? "Chat/" + room.Place : "";
        Emit("sns_start", title, members[0] == "player" ? 0 : NumberOf(members[0]), place);
        if (place != "")
            Needs(place, NeedKind.Picture);
        foreach (var member in members.Except(["player"]))
        {
            var number = NumberOf(member);
            var icon = $"LittleCharaIcon/icon_chara_little_ch{number:000}";
            Emit("sns_add_user", number, icon, ReadSpeed(scripts.ReadSpeeds.GetValueOrDefault(member, "normal")));
            Needs(icon, NeedKind.Picture);
        }
        stage.IsInChat = true;
    }

    int ReadSpeed(string name) => OneOf(name, "normal", "slow", "fast", "never");

    bool DirectChat(Cue cue)
    {
        int Price(string[] rest) => rest is [var gems] ? Amount(gems) : 0;
        switch (cue.Name, cue.Words)
        {
            case ("stamp", [var who, var stamp]):
                Emit("sns_stamp", NumberOf(who), "", NameOf(who), "Stamp/" + stamp);
                Needs("Stamp/" + stamp, NeedKind.Picture);
                break;
            case ("photo", [var who, var photo, .. { Length: < 2 } rest]):
                Emit(
                    "sns_image",
                    NumberOf(who),
                    "",
                    NameOf(who),
                    "Photo/" + photo,
                    Price(rest),
                    AddCheckPoint("photo", Price(rest))
                );
                Needs("Photo/" + photo, NeedKind.Picture);
                break;
            case ("video", [var who, var file, var photo, .. { Length: < 2 } rest]):
                Emit(
                    "sns_movie",
                    NumberOf(who),
                    "",
                    NameOf(who),
                    file,
                    Price(rest),
                    AddCheckPoint("movie", Price(rest)),
                    "Photo/" + photo
                );
                Needs(file, NeedKind.Film);
                Needs("Photo/" + photo, NeedKind.Picture);
                break;
            case ("separator", []):
                Emit("sns_separator");
                break;
            case ("read", []):
                Emit("sns_readed");
                break;
            case ("reads", [var who, var speed]):
                Emit("sns_read_speed", NumberOf(who), ReadSpeed(speed));
                break;
            default:
                return false;
        }
        return true;
    }
}
