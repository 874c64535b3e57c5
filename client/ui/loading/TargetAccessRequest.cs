namespace KITRA.Data;

using KITRA.Common.Loading;
using KITRA.Network.Api;

static class TargetAccessRequest
{
    extension(TargetAccessManager)
    {
        /// <summary>Waits behind the loading overlay until the answer is there, or has failed.</summary>
        public static IEnumerator WaitRequest(SceneType sceneType, Action? onFinished)
        {
            if (TargetAccessManager.Get(sceneType) == null)
            {
                if (!NetworkManager.ExistQueue<InfoGetTargetAccess>())
                    TargetAccessManager.Send(sceneType, 0);
                LoadingManager.SetSimpleLoading(true);
                yield return Wait.While(NetworkManager.ExistQueue<InfoGetTargetAccess>);
                LoadingManager.SetSimpleLoading(false);
            }
            onFinished?.Invoke();
        }
    }
}
