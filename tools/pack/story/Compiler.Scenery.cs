namespace Pack.Story;

sealed partial class Compiler
{
    /// <summary>In the order of the player's screen effects, from 1.</summary>
    static readonly string[] effects = """
        fade_in fade_out blinds_open blinds_close flash flash_red flash_blue flash_red_white dark grey sepia noise cinema
        rain heavy_rain snow heavy_snow mist smoke black_smoke flame slash shake shake_up heartbeat sway blur shake_people
        video blink sparkle wisps speed_lines_black speed_lines confetti seal magic
        """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    const string Night = "0B0614",
        White = "FFFFFF";

    static readonly string[] stillActions = ["action_A", "action_B"];

    static bool IsOneShot(int effect) => effect is <= 8 or (>= 22 and <= 26) or 28 or 30;

    int EffectNumber(string name) => OneOf(name, effects) + 1;

    bool DirectScenery(Cue cue)
    {
        switch (cue.Name, cue.Words)
        {
            case ("title", []):
                ShowTitle(script.Play.Title);
                break;
            case ("bg", [var place]):
                ChangePlace(place);
                break;
            case ("bg", [var place, "curtain", var seconds]):
                ChangePlace(place, curtainStays: Seconds(seconds));
                break;
            case ("bg", [var place, var seconds]):
                ChangePlace(place, fadesOver: Seconds(seconds));
                break;
            case ("effect", ["white"]):
                StartEffect("fade_out", .8f, White);
                break;
            case ("effect", ["white", "off"]):
                StartEffect("fade_in", 1.2f, White);
                break;
            case ("effect", ["light"]):
                EndEffect("dark");
                break;
            case ("effect", [var name, "off"]):
                EndEffect(name);
                break;
            case ("effect", [var name]):
                StartEffect(name, null);
                break;
            case ("effect", [var name, var seconds]):
                StartEffect(name, Seconds(seconds));
                break;
            case ("still", ["off"]):
                Emit("still_off");
                stage.Still = null;
                break;
            case ("still", ["act", var action]):
                Emit("still_anim", stillActions[OneOf(action, "a", "b")]);
                break;
            case ("still", [var card]):
                stage.Still = card;
                script.Stills.Add(card);
                Emit("still_on", card + "_0");
                Needs($"still/{card}_0");
                RevealPlace();
                break;
            case ("item", ["off"]):
                Emit("item_off");
                break;
            case ("item", [var picture, var place, .. var options]) when !options.Except(["big", "back"]).Any():
                Emit(
                    "item_on",
                    picture,
                    options.Contains("big") ? 1 : 0,
                    options.Contains("back") ? 1 : 0,
                    OneOf(place, "center", "left", "right")
                );
                Needs(picture, NeedKind.Picture);
                break;
            case ("film", [var file]):
                Emit("movie_play", file);
                Needs(file, NeedKind.Film);
                break;
            default:
                return false;
        }
        return true;
    }

    bool DirectSound(Cue cue)
    {
        const int crossFade = 0,
            cut = 2;
        switch (cue.Name, cue.Words)
        {
            case ("music", ["off"]):
                Emit("stop_bgm", .8f);
                break;
            case ("music", ["pause"]):
                Emit("pause_bgm", .5f);
                break;
            case ("music", ["resume"]):
                Emit("unpause_bgm", .5f);
                break;
            case ("music", [var fanfare]) when fanfare.StartsWith("result_"):
                Emit("play_bgm", fanfare, false, cut, 0);
                Needs("sound/bgm/" + fanfare);
                break;
            case ("music", [var name]):
                Emit("play_bgm", name, true, crossFade, 1.2f);
                Needs("sound/bgm/" + name);
                break;
            case ("sound", [var name, "off"]):
                Emit("stop_se", name);
                break;
            case ("sound", [var name, .. var rest]) when rest is [] or ["loop"]:
                PlaySound(name, loops: rest is ["loop"]);
                break;
            default:
                return false;
        }
        return true;
    }

    void PlaySound(string name, bool loops)
    {
        Emit("play_se", name, loops);
        Needs("sound/se/" + name);
    }

    void ShowTitle(Tables.Words title)
    {
        RevealPlace();
        // Two lines take longer to read than the player gives a title.
        if (title.en.Contains(@"\n"))
            Emit("show_title", title, 4.5f);
        else
            Emit("show_title", title);
    }

    /// <summary>The first place fades in; later ones change behind the curtain, unless they fade over or something covers the stage anyway.</summary>
    void ChangePlace(string place, float? fadesOver = null, float curtainStays = 0)
    {
        var isHidden = stage.IsCovered || stage.Still != null;
        stage.Actors.ForEach(RemoveAura);
        if (!isHidden && stage.Actors.Exists(actor => actor.Shown != null))
            Emit("chara_off");
        stage.Actors.Clear();
        stage.Pictured.Clear();
        foreach (var effect in stage.Effects.Where(effect => effect != "dark").Order().ToList())
            EndEffect(effect);
        // Before the picture: the player goes on only when the curtain is open again.
        ChangeAmbience(place);
        if (isHidden)
            Emit("bg", place);
        else if (stage.HasPlace && fadesOver == null)
            Emit("bg_switch", place, curtainStays);
        else
            Emit("bg", place, fadesOver ?? .35f);
        Needs("adv/bg/" + place);
        stage.HasPlace = true;
        stage.IsPlaceUnseen = stage.IsCovered;
    }

    void ChangeAmbience(string place)
    {
        var ambience = scripts.Ambiences.GetValueOrDefault(place);
        if (ambience == stage.Ambience)
            return;
        if (stage.Ambience != null)
            Emit("stop_se", stage.Ambience);
        if (ambience != null)
            PlaySound(ambience, loops: true);
        stage.Ambience = ambience;
    }

    /// <summary>Fades in where a screenplay has changed the place in the dark and goes on without saying so.</summary>
    void RevealPlace()
    {
        if (stage.IsPlaceUnseen)
            StartEffect("fade_in", null);
    }

    void StartEffect(string name, float? seconds, string cover = Night)
    {
        var number = EffectNumber(name);
        var covers = name is "fade_out" or "blinds_close";
        var uncovers = name is "fade_in" or "blinds_open";
        // Fades, flashes and the dark share one filter, so the dark steps back for the others.
        var interruptsDark = number <= EffectNumber("flash_red_white") && stage.Effects.Contains("dark");
        if (interruptsDark)
            EndEffect("dark");
        seconds ??=
            name.StartsWith("shake") ? .3f
            : name == "blur" ? .6f
            : -1;
        Emit("direction", number, true, seconds, name == "dark" || covers || uncovers ? cover : "");
        if (!IsOneShot(number))
            stage.Effects.Add(name);
        if (interruptsDark && !covers)
            StartEffect("dark", null);
        if (name == "sparkle")
            Emit("wait", .7f);
        if (covers || uncovers)
        {
            stage.IsCovered = covers;
            stage.IsPlaceUnseen = false;
        }
        // The player takes everybody off behind the cover.
        foreach (var actor in covers ? stage.Actors : [])
        {
            RemoveAura(actor);
            actor.Shown = null;
        }
    }

    void EndEffect(string name)
    {
        Emit("end_direction", EffectNumber(name));
        stage.Effects.Remove(name);
    }
}
