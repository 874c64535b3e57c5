// Stand-in for phone: what home calls; a call ends at once without ringing.

namespace KITRA.Phone
{
    using System.Collections;
    using KITRA.Network.Response;

    public static partial class PhoneManager
    {
        public static IEnumerator StartCallByPhoneData(
            PhoneType type,
            MasterPhone.List phoneData,
            Engine.Node? parent,
            Adv.MenuManager? menu,
            bool bRegisterNotification,
            Action? willClose
        )
        {
            yield break;
        }
    }
}

namespace KITRA.SceneChat
{
    /// <summary>The messenger.</summary>
    public sealed partial class SceneChat
    {
        public static int PlayStartCollectionId { get; set; }
    }
}
