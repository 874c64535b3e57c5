// What the app framework asks of the home screen's overlays. Where an overlay does not exist, asking it does nothing.

namespace KITRA.Launcher
{
    using System.Collections;

    /// <summary>The floating button that opens apps from anywhere.</summary>
    public sealed partial class Launcher : BehaviourSingleton<Launcher>
    {
        bool isShown,
            isOpen;

        public static bool IsOpenLauncher => IsExistInstance && Instance.isOpen;

        /// <summary>Whether the button is shown.</summary>
        public static bool Enable
        {
            get => IsExistInstance && Instance.isShown;
            set
            {
                if (IsExistInstance)
                    Instance.isShown = value;
            }
        }

        public static IEnumerator Close(bool enable_tap_block)
        {
            if (IsExistInstance)
                Instance.isOpen = false;
            yield break;
        }

        public static IEnumerator Initialize()
        {
            yield break;
        }
    }
}

namespace KITRA.SceneHome
{
    using KITRA.Network;

    /// <summary>Small parts of home that give way to an app. They answer in the partial methods.</summary>
    public static partial class HomeParts
    {
        /// <summary>Battery and signal on the phone's frame.</summary>
        public static void ShowPhoneSigns(bool shown) => SetPhoneSigns(shown);

        /// <summary>At once, without its blur.</summary>
        public static void CloseEventList() => HideEventList();

        /// <summary>The pages of events that were opened over home.</summary>
        public static void CloseEventPages() => DestroyEventPages();

        static partial void SetPhoneSigns(bool shown);

        static partial void HideEventList();

        static partial void DestroyEventPages();
    }

    /// <summary>Memory of the home screen's logic between visits.</summary>
    public static partial class HomeSystem
    {
        /// <summary>The anniversary whose dialog home shows again after a jump; 0 for none.</summary>
        public static int AnniversaryEventId { get; set; }

        static readonly HashSet<int> viewedEvents = [];

        public static void Reset() => AnniversaryEventId = 0;

        public static void ResetViewEvent() => viewedEvents.Clear();

        /// <summary>Counts an app's badge anew, or all with 0.</summary>
        public static void UpdateAppIconBadge(HomeIcon order) => ShowBadge(order);

        static partial void ShowBadge(HomeIcon order);
    }
}

namespace KITRA.SceneHome.UI
{
    /// <summary>The frame of the phone around home and its apps.</summary>
    public sealed partial class PhoneUIManager : UIBase
    {
        /// <summary>What it is drawn with.</summary>
        public enum RenderType
        {
            TypeModal,
            TypeUI,
            TypeZuderIrirHeader,
        }

        public static PhoneUIManager? Instance { get; private set; }
        public RenderType CurrentRenderType { get; set; }
    }
}

namespace KITRA.SceneHome.UI.NoticeWid
{
    using System.Collections;
    using KITRA.Data;
    using KITRA.Network;

    /// <summary>The notification shade.</summary>
    public static partial class NoticeWidManager
    {
        /// <summary>Whether its button can be used.</summary>
        public static bool Enable { get; set; }

        /// <summary>Whether notices may pop up.</summary>
        public static bool EnableNoticeToast { get; set; }
        public static bool IsOpen => false;

        public static void SetEnableNoticeToastImmediate(bool enable, bool isEventTop) => EnableNoticeToast = enable;

        public static IEnumerator Close(bool check_anim)
        {
            yield break;
        }

        /// <summary>Raises a notice of the game's own; the last one of each kind is kept on the device.</summary>
        public static void AddNotice(ToastType toastType, int optionId, int max_count)
        {
            SaveData.Instance.noticeMng.Add((int)toastType, optionId, max_count);
            ShowNotice(toastType, optionId, max_count);
        }

        static partial void ShowNotice(ToastType toastType, int optionId, int max_count);

        /// <summary>Writes the empty shade's line in the present language.</summary>
        public static void ResetText() { }
    }
}
