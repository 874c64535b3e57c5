// Stand-in for rewards: what home calls; no login bonus is asked for or shown.

namespace KITRA.SceneLoginBonus
{
    using System.Collections;
    using KITRA.Network;
    using KITRA.Network.Api;

    public partial class SceneLoginBonus
    {
        public static IEnumerator RequestInfoGetLoginBonusList(
            bool enable_loading,
            Action<InfoGetLoginBonusList.ResponseData>? callback,
            QueueType queueType
        )
        {
            yield break;
        }

        public static IEnumerator PlayLoginBonus(InfoGetLoginBonusList.ResponseData? response)
        {
            yield break;
        }
    }
}

namespace KITRA.LoginBonus.Animation
{
    /// <summary>The lines that frame the login bonus window.</summary>
    public sealed partial class LineRootAnimation
    {
        public static Action? OnFinishedLineInOneShot { get; set; }
    }
}
