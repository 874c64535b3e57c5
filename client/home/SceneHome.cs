namespace KITRA.SceneHome;

using System.Collections;
using Engine;
using KITRA.Common.Header;
using KITRA.Common.Loading;
using KITRA.Localize;
using KITRA.Network;
using KITRA.Network.Api;
using VemraUtil;
using VemraUtil.Scene;

/// <summary>The room the player comes home to.</summary>
public sealed partial class SceneHome : SceneBase
{
    public HeaderCommon? header;

    /// <summary>Loads home behind the loading overlay.</summary>
    public static void PlayHomeScene(bool bLockAnim, bool bAddive, bool bActive, int open_event_id)
    {
        LoadingManager.SetProgressText(LocalizeManager.Get("LOADING_TEXT_LOADHOMESCENE"));
        SceneManager.LoadAsync(SceneId.SceneHome, bAddive, bActive);
    }

    protected override IEnumerator? OnFirstFrame() => Enter();

    IEnumerator Enter()
    {
        // Without a session the room can still be looked at.
        if (NetworkManager.PlayerId != 0) yield return new InfoGetHomeData().Send(QueueType.Sync);
        if (header.Exists())
        {
            header.SetHomeVisible(false);
            header.UpdateHeaderInfo();
            foreach (var counter in new[] { CurrencyType.AP, CurrencyType.Billing, CurrencyType.Virtual }) header.SetCurrencyVisible(counter, true);
        }
        LoadingManager.SetSimpleLoading(false);
        EventSystemInstance.Enabled = true;
    }
}
