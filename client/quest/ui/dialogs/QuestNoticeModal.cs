namespace KITRA.SceneQuest.UI;

using KITRA.Modal;
using KITRA.SceneHome.UI;

/// <summary>A message dialog over the map that its opener closes. Meanwhile the phone's frame lies behind it.</summary>
public abstract class QuestNoticeModal : ModalCommon
{
    PhoneUIManager.RenderType prevRenderTypeByOpenModal;
    bool isLeaving;

    protected override void OnCreate()
    {
        base.OnCreate();
        IsAutoFinish = false;
        QuestSoundSystem.PlaySE(SeId.ShowPopup);
        if (PhoneUIManager.Instance is not { } frame)
            return;
        prevRenderTypeByOpenModal = frame.CurrentRenderType;
        frame.CurrentRenderType = PhoneUIManager.RenderType.TypeUI;
    }

    public IEnumerator Close()
    {
        if (isLeaving)
            yield break;
        isLeaving = true;
        if (PhoneUIManager.Instance is { } frame)
            frame.CurrentRenderType = prevRenderTypeByOpenModal;
        yield return Finish();
    }
}
