namespace KITRA.Debug;

using AssetBundles;
using KITRA.App;
using KITRA.Emote;
using KITRA.Network.Api;
using KITRA.Util.Still;
using KITRA.Voice;
using VemraUtil;
using VemraUtil.Emote;
using VemraUtil.Movie;
using Sounds = Sound.Manager;

/// <summary>Shows, plays and speaks what comes from the content server, in the language that is chosen here.</summary>
public sealed class GalleryDownloads : UIBase
{
    const string Tag = "gallery";

    static readonly string[] moments = ["morning", "tap_1", "evening", "tap_3", "day", "tap_2", "midnight"];
    static readonly string[] songs = ["home", "shop", "map", "story_comic"];

    public required LayeredCharacter person;
    public required Text state,
        line,
        song;
    public required StillObjL still;
    public required ImageStillObjL flat;
    public required MovieView film;
    public List<RawPicture?> cards = [],
        pictures = [];
    public List<string> cardNames = [],
        pictureNames = [];
    public List<Toggle?> languages = [];
    public required Toggle moving;
    public required Engine.Button nextLine,
        nextPerson,
        crossFade,
        fadeInOut,
        silence;

    readonly MoviePlayer movie = new();
    int number = 1,
        moment = -1,
        music = -1;
    string spoken = "";

    protected override void OnCreate()
    {
        SetButtonListener(nextLine, Speak);
        SetButtonListener(nextPerson, () => StartRoutine(Change()));
        SetButtonListener(crossFade, () => PlayNext(Sound.BgmFadeType.CrossFade));
        SetButtonListener(fadeInOut, () => PlayNext(Sound.BgmFadeType.FadeInOut));
        SetButtonListener(silence, () => Sounds.StopBGM(1, true));
        SetToggleListener(moving, _ => StartRoutine(ShowStill()));
        for (var i = 0; i < languages.Count; i++)
        {
            var language = (LanguageId)(i + 1);
            SetToggleValue(languages[i], SaveData.Language == language);
            SetToggleListener(languages[i], on =>
            {
                if (on)
                    Speak(language);
            });
        }
    }

    protected override void OnEnable() => StartRoutine(Open());

    /// <summary>What the title does, for those who have not come through it.</summary>
    internal static IEnumerator Connect()
    {
        yield return LocalServer.Started;
        if (Manager.IsExistManifest())
            yield break;
        SceneRoot.ResetList.Run();
        yield return new SystemGetUrl().Send(false);
        yield return MetaDataManager.Load(false, "");
        yield return Manager.DownloadManifest();
        yield return AssetList.Load();
    }

    IEnumerator Open()
    {
        state.Value = "asking for the lists";
        yield return Connect();
        yield return VoicePathManager.Load();
        yield return MotionPathManager.Load();
        LocalizeManager.Load(() =>
        {
            if (!LocalizeManager.IsLoaded)
                LocalizeManager.LoadFromResources();
        });
        StartRoutine(ShowStill());
        StartRoutine(ShowCards());
        StartRoutine(ShowFilm());
        for (var i = 0; i < pictures.Count; i++)
            GeneralImageManager.Load(pictureNames[i], pictures[i], GeneralImageManager.LoadType.LoadOrDownload, Tag, false);
        PlayNext(Sound.BgmFadeType.FadeInOut);
        number--;
        yield return Change();
    }

    /// <summary>Leaves nothing behind in memory.</summary>
    protected override void OnDisable()
    {
        movie.Dispose();
        Sounds.StopVoice();
        Sounds.StopBGM(0, true);
        EmotePlayerBase.UnLoadEmoteCharacterData(person);
        foreach (var view in cards.Concat(pictures))
            SetTexture(view, null);
        Manager.UnloadAssetByTag(Tag);
        GeneralImageManager.ClearCacheByTag(Tag);
    }

    // ---- a person who speaks

    IEnumerator Change()
    {
        number = number % 12 + 1;
        yield return Loader.LoadCharacter(person, number, number <= 7 ? 2 : 1, true, true, Tag);
        Speak();
    }

    void Speak(LanguageId language)
    {
        SaveData.Instance.userData.LanguageId = language;
        ShowLine();
        StartRoutine(ShowFilm());
    }

    void Speak()
    {
        moment = (moment + 1) % moments.Length;
        spoken = $"home{number:000}_{moments[moment]}";
        ShowLine();
        StartRoutine(Move());
    }

    void ShowLine() => SetText(line, VoicePathManager.GetVoiceData(spoken)?.texts.GetValueOrDefault(SaveData.Language));

    IEnumerator Move()
    {
        if (VoicePathManager.GetVoiceData(spoken) is not { } data)
            yield break;
        Sounds.PlayVoice(spoken, false);
        EmotePlayerBase.PlayMotion(person, MotionPathManager.GetMotionPathFromCharaID(int.Parse(data.charaID), data.setMotionID));
        yield return Wait.While(() => Sounds.IsLoadVoice);
        if (EmotePlayerBase.SetLipSynchInfo(person, Sounds.CurrentVoiceSource, null) is { } lips)
            lips.Automatic = false;
    }

    // ---- pictures and films

    IEnumerator ShowStill()
    {
        var userData = SaveData.Instance.userData;
        userData.IsStillOn = moving is not { Value: false };
        yield return StillUtil.LoadStillDataCharaAndBGL("quorrin_ur", still, flat, 0, Tag, true, true, false);
        if (userData.IsStillOn)
            yield return StillUtil.SetLoopAnimation(
                still.chara,
                [StillUtil.AnimationKind.Wait, StillUtil.AnimationKind.A, StillUtil.AnimationKind.B]
            );
    }

    IEnumerator ShowCards()
    {
        for (var i = 0; i < cards.Count; i++)
        {
            var load = Manager.LoadAsset(
                AssetBundle.Utility.GetCardAssetBundleName(cardNames[i]),
                $"Card_M_{cardNames[i]}_0",
                typeof(Texture),
                Tag
            );
            yield return load;
            SetTexture(cards[i], load.GetAsset<Texture>() ?? Sprite.Missing.Texture);
        }
    }

    IEnumerator ShowFilm()
    {
        var file = $"Opening_{SaveData.Language}.mp4";
        var url = $"{ServerConfig.AssetUrl}movie/{file}";
        var path = LocalConfig.GetLocalPath(url);
        if (MoviePlayer.IsNeedDownload(url, path))
        {
            state.Value = file;
            var www = WWW.Download(url, path, default, AssetTypeId.Movie, file);
            yield return www;
            if (www.Error == AssetBundleError.None)
                MoviePlayer.WriteHash(url, path);
            www.Dispose();
        }
        yield return movie.Prepare(path, "", "");
        if (movie.MediaPlayer is not { } player)
            yield break;
        player.Loop = true;
        player.Mute = true;
        yield return movie.Play(null, film, false);
        state.Value = $"{Manager.AllDatas?.Length} packages, {Manager.GetAllSize() >> 20} MB";
    }

    void PlayNext(Sound.BgmFadeType fade)
    {
        music = (music + 1) % songs.Length;
        Sounds.PlayBGM(songs[music], fade, 2, true, Tag);
        song.Value = songs[music].Replace('_', ' ');
    }
}
