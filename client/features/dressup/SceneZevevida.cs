namespace KITRA.SceneZevevida;

using KITRA.Common.Loading;
using KITRA.Network.Api;
using KITRA.Network.Response;
using KITRA.SceneHome;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneZevevida.Modal;
using KITRA.SceneZevevida.Sequence;
using KITRA.SceneZevevida.UI;
using KITRA.SceneZevevida.UI.DressupMenu;
using KITRA.Tutorial;
using VemraUtil;

/// <summary>The dress-up app opens on a person, 0 for the one at home, or on an item of theirs.</summary>
public sealed record ZevevidaOpening(int Id, MasterCollection.List? Item) : AppOpening(Id);

/// <summary>The dress-up app: costume, room, music and still of each student, and who stands on the home screen.</summary>
public sealed class SceneZevevida : AppSceneBase
{
    /// <summary>Brings the player back to the item whose sources they went to see.</summary>
    public sealed class RestoreZevevidaSceneState : RestoreSceneStateBase
    {
        public MasterCollection.List? initCollection;
        public int initCharaID;
    }

    readonly SequenceManager seqMng = new();

    /// <summary>The item to open on.</summary>
    public MasterCollection.List? InitSelectItem => (Opening as ZevevidaOpening)?.Item;

    /// <summary>Whom to open on; 0 for the home character.</summary>
    public int InitSelectCharaID => Opening.Id;

    public bool IsEndPrepare { get; set; }

    public override string LocalizeLabel => "HOME_APP_ZEVEVIDA";
    public override SceneId SceneID => SceneId.SceneZevevida;

    /// <summary>The music of the character on show, who need not be the one at home.</summary>
    public override string BgmPath
    {
        get
        {
            var charaId = ZevevidaSystem.IsExistInstance ? ZevevidaSystem.CharacterType : InitSelectCharaID;
            return charaId > 0 ? DressupSetManager.GetData(charaId)?.BgmCode ?? "" : DressupSetManager.GetBgmPathByHomeChara();
        }
    }

    public override RestoreSceneStateBase RestoreState =>
        new RestoreZevevidaSceneState
        {
            initCharaID = ZevevidaSystem.CharacterType,
            initCollection = ZevevidaSystem.SelectRewardInfo,
        };

    /// <summary>Opens the app on an item. A still is shown with the character that it pictures.</summary>
    public static void PlayScene(MasterCollection.List collection, int chara_id)
    {
        var isStill = (CollectionType)collection.collection_type is CollectionType.MovieStill or CollectionType.Still;
        var wearer = isStill && collection.characters is [var first, ..] ? first.chara_id : chara_id;
        AppSceneManager.LoadAppScene(SceneId.SceneZevevida, null, opening: new ZevevidaOpening(wearer, collection));
    }

    /// <summary>Opens the app on that person; 0 stands for the one at home.</summary>
    public static void PlayScene(int charaId) =>
        AppSceneManager.LoadAppScene(
            SceneId.SceneZevevida,
            SplashScreen.SplashScreenManager.TextureType.ZEVEVIDA,
            opening: new(charaId)
        );

    protected override void OnDestroy()
    {
        seqMng.StopStep();
        ZevevidaSystem.DestroySingleton();
        Input.MultiTouch = false;
        base.OnDestroy();
    }

    public override IEnumerator Prepare()
    {
        EventSystemInstance.Enabled = false;
        yield return CallApis();
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_ZEVEVIDA_UI"));
        seqMng.Start(this);
        yield return Wait.Until(() => IsEndPrepare);
        LoadingManager.AddProgressCount();
    }

    static IEnumerator CallApis()
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_ZEVEVIDA_API"));
        if (DressupCollectionManager.IsUpdateCollection)
            yield return new CharacterGetCollection().Send(false);
        TargetAccessManager.Send(SceneType.Zevevida, 0);
        LoadingManager.AddProgressCount();
    }

    public override IEnumerator Intro()
    {
        EventSystemInstance.Enabled = true;
        yield return TutorialManager.IntroduceOnce(TutorialType.Zevevida);
    }

    public override IEnumerator Interrput()
    {
        yield return base.Interrput();
        ZevevidaUI.Active = false;
    }

    public override IEnumerator Resume()
    {
        ZevevidaUI.Active = true;
        ZevevidaUI.UpdateHeaderView();
        ZevevidaUI.UpdatePhoneParts();
        DressupMenuManager.RefreshLineupItems();
        return ZevevidaModalManager.RefreshHowToGet();
    }

    public override IEnumerator Restore(RestoreSceneStateBase? option)
    {
        var state = option as RestoreZevevidaSceneState;
        Opening = new ZevevidaOpening(state?.initCharaID ?? 0, state?.initCollection);
        yield return Prepare();
    }

    public override IEnumerator Release()
    {
        PhoneUIManager.Instance?.IsActiveUI = true;
        return base.Release();
    }

    public void ReturnPrevApp() => IsReturnPrevApp = true;

    public void ReturnHome() => IsReturnHome = true;
}
