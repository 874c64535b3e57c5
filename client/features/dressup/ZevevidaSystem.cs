namespace KITRA.SceneZevevida;

using KITRA.Network.Response;
using KITRA.SceneZevevida.UI;
using ReactionType = KITRA.SceneHome.CSV.HomeCsvManager.ReactionType;

/// <summary>What the dress-up app shows. Every change goes through here, to the views, the stores and the server.</summary>
public sealed partial class ZevevidaSystem : BehaviourSingleton<ZevevidaSystem>
{
    int characterType = -1,
        costumeType = -1,
        backGroundType = -1,
        bgmType = -1;

    /// <summary>A still, moving or not; none is 0 or -1.</summary>
    int movieStillType = -1;
    MasterCollection.List? selectRewardInfo;

    public static int CharacterType => Instance.characterType;

    /// <summary>True for a plain still too.</summary>
    public static bool IsMovieStill => Instance.movieStillType > 0;

    /// <summary>The item whose sources were asked for last.</summary>
    public static MasterCollection.List? SelectRewardInfo
    {
        get => Instance.selectRewardInfo;
        set => Instance.selectRewardInfo = value;
    }

    CollectionSet.List? StoredSet => DressupSetManager.GetData(characterType)?.Data;

    public static void Initialize(SceneZevevida scene)
    {
        var system = Instance;
        var charaId =
            scene.InitSelectCharaID != 0 ? scene.InitSelectCharaID : UserManager.GetCurrentUser()?.set_character_id ?? 0;
        if (DressupSetManager.GetData(charaId) is { } set)
            system.Select(set.CharacterID, set.CostumeID, set.ImageID, set.BgmID, set.MovieStillID);
        ZevevidaUI.InitDressupMenuMngToggle();
        system._UpdateViews(scene.InitSelectItem);
    }

    public static void ChangeCharacter(int characterId)
    {
        var system = Instance;
        if (characterId == system.characterType || DressupCollectionManager.GetDataFromCharaID(characterId) is not { } owned)
            return;
        system.Select(characterId, owned.CurrentCostumeID, owned.CurrentImageID, owned.CurrentBgmID, owned.CurrentMovieStillID);
        system._UpdateViews(null);
        ZevevidaUI.setRotationButtonActive(!IsMovieStill);
        ZevevidaUI.StopDrawMessageProc();
    }

    void Select(int character, int costume, int backGround, int bgm, int still)
    {
        characterType = character;
        costumeType = costume;
        backGroundType = backGround;
        bgmType = bgm;
        // A still that the master data no longer knows counts as none.
        movieStillType = still > 0 && ResponseCache.GetMasterCollection(still) == null ? 0 : still;
    }

    /// <summary>While a still is shown, choosing the current costume again leaves the still.</summary>
    public static void ChangeCostume(int costumeId)
    {
        var system = Instance;
        if (costumeId == system.costumeType && !IsMovieStill)
            return;
        system.costumeType = costumeId;
        if (IsMovieStill)
            ChangeBackGround(system.backGroundType);
        else
            system.LoadCharacter();
        DressupCollectionManager.SetCostumeData(system.characterType, costumeId);
        system.StoredSet?.set_costume_id = costumeId;
        system.Send(costumeId);
        system.React(ReactionType.CostumeSetting);
    }

    public static void ChangeBackGround(int bgId)
    {
        var system = Instance;
        if (bgId == system.backGroundType && !IsMovieStill)
            return;
        system.backGroundType = bgId;
        if (IsMovieStill)
        {
            system.StoreStill(0);
            system.LoadCharacter();
        }
        system.LoadBackGround();
        DressupCollectionManager.SetImageData(system.characterType, bgId);
        system.StoredSet?.set_home_image_id = bgId;
        system.Send(bgId);
    }

    public static void ChangeBgm(int bgmId)
    {
        var system = Instance;
        if (bgmId == system.bgmType)
            return;
        system.bgmType = bgmId;
        SePlayer.PlaySE(SeId.MusicChosen, false);
        system.PlayBgm();
        DressupCollectionManager.SetBgmData(system.characterType, bgmId);
        system.StoredSet?.set_home_bgm_id = bgmId;
        system.Send(bgmId);
    }

    public static void ChangeStill(int stillId) => Instance.ShowStill(stillId, Instance.LoadStill);

    public static void ChangeMovieStill(int stillId) => Instance.ShowStill(stillId, Instance.LoadMovieStill);

    void ShowStill(int stillId, Action load)
    {
        if (stillId == movieStillType)
            return;
        StoreStill(stillId);
        load();
        Send(stillId);
        React(ReactionType.CostumeSetting, "still");
    }

    void StoreStill(int stillId)
    {
        movieStillType = stillId;
        DressupCollectionManager.SetMovieStillData(characterType, stillId);
        StoredSet?.set_movie_still_id = stillId;
        ZevevidaUI.setRotationButtonActive(stillId < 1);
    }

    void Send(int collectionId) => StartRoutine(ZevevidaApiManager.CallCollectionSetApi(characterType, collectionId));

    /// <summary>Invites the character to the home screen. Has a result if the server agreed.</summary>
    public static IEnumerator SetHomeCharacterInfo()
    {
        var system = Instance;
        var call = system._SendSettings();
        yield return call;
        if (!call.HasResult())
            yield break;
        DressupSetManager.HomeSettingCharaID = system.characterType;
        ZevevidaUI.UpdateSelectCharacterIcons();
        system.React(ReactionType.CollectionSetting);
        yield return Outcome.True;
    }

    IEnumerator _SendSettings() =>
        ZevevidaApiManager.CallSetCharacterApi(characterType, [costumeType, bgmType, backGroundType, movieStillType]);
}
