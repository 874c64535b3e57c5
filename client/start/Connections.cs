namespace KITRA.App;

using System.Runtime.CompilerServices;
using global::Common.Modal;
using KITRA.Adv;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Modal;
using KITRA.Notice;
using KITRA.Phone;
using KITRA.SceneBattle;
using KITRA.SceneHome.App;
using KITRA.SceneHome.UI;
using KITRA.SceneHome.UI.NoticeWid;
using KITRA.Shop;
using KITRA.Util.PushNofitication;
using VemraUtil.Scene;
using Launcher = KITRA.Launcher.Launcher;
using SceneContacts = KITRA.SceneContacts.SceneContacts;
using ScenePrologue = KITRA.ScenePrologue.ScenePrologue;
using SceneShop = KITRA.SceneShop.SceneShop;
using Sharing = VemraUtil.Share.Share;

/// <summary>
/// A lower folder must not know an upper one: where it needs something from there, it offers an event or a delegate, and
/// this class fills it before anything else runs.
/// </summary>
static class Connections
{
    [ModuleInitializer]
    internal static void Make()
    {
        AssetBundles.BundleAssets.AddText(ScriptData.Read);
        BlurBelow.MoveFrameBehind = static () => PhoneFrame.Switch();
        CardMarks.IconOfSkill = PassiveSkillController.IconOf;
        HeaderCommon.BillingWanted += static () => SceneShop.PlayShopScene(ShopType.RurerEdev);
        HeaderCommon.SupplyOf = static (type, onFinish) => ShopSupplyController.Supply(type, onFinish);
        HomeAppLayoutManager.PictureOf = static app => AppIconCreator.GetTexPath(AppIconCreator.HomeIconToTexType(app), "");
        Hold.Changed += Launcher.Apply;
        Hold.Changed += LoadingManager.Apply;
        ModalCardParts.OpenCardApp += SceneContacts.OpenOnCardParts;
        Notices.MustWait = static () => SceneManager.CurrentSceneId == SceneId.SceneBattle && BattleSystem.IsInBattle;
        Notices.Raised += NoticeWidManager.AddNotice;
        PhoneManager.AfterFirstCall = ScenePrologue.TutorialPushNotification;
        PushNotificationManager.BeginningOf = static chat => chat.GetDefaultMessage(false, false);
        SceneManager.IsCovered = static () => AppSceneManager.IsCovered;
        Sharing.WillTakePhoto += ToastCommonManager.Clear;
    }
}
