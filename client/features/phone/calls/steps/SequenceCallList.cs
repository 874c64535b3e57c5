namespace KITRA.ScenePhone.Sequence;

using KITRA.Common;
using KITRA.Phone;
using KITRA.Util.Sequence;
using Call = KITRA.Network.Response.Phone.List.Phone;

/// <summary>Whose calls are listed.</summary>
public sealed class OptionCallList : SequenceOptionBase
{
    public int charaId;
}

/// <summary>The calls of one person; a chosen one plays without leaving the step.</summary>
public sealed class SequenceCallList : SequenceBase<ScenePhone>
{
    Call? chosen;

    public override IEnumerator Execute()
    {
        if (option is not OptionCallList { charaId: var charaId } || scene.callListVC is not { } list)
        {
            NextSeq((int)Sequence.Top);
            yield break;
        }
        var person = ResponseCache.GetMasterCharacterFromId(charaId);
        list.Node.Active = true;
        list.Init(charaId);
        list.OnSelect = call => chosen ??= call;
        scene.header.SetCallList(person?.title ?? "", list.UnlockCount, list.ItemCount, () => NextSeq((int)Sequence.Top));
        scene.topVC.anmInOut.Out();
        yield return list.anmInOut.In();
        while (true)
        {
            SetTouchEnable(true);
            chosen = null;
            yield return Wait.Until(() => chosen != null);
            yield return Select(chosen!, person?.no ?? 0);
        }
    }

    IEnumerator Select(Call call, int charaNo)
    {
        var scenarioCode = HistoryViewController.GetScenarioCodeByCollectionId(call.id);
        if (call.is_lock != 0)
            ToastCommonManager.SetToastCommon(LocalizeManager.Format("HOWTOGET_REWARD_TOAST_LOCK", call.need_ll));
        else if (call.is_get != 0 && scenarioCode != "")
            yield return scene.PlayCall(charaNo, scenarioCode);
        else
            VemraUtil.Scene.SceneManager.StartCoroutineByInstance(
                Collections.OpenHowToGetReward(call.id, SceneType.Phone, scene.goPhoneRoot)
            );
    }

    public override void Exit()
    {
        SetTouchEnable(false);
        scene.callListVC.OnSelect = null;
    }
}
