namespace KITRA.Adv.Commands;

using KITRA.Common.Loading;
using KITRA.Network.Api;

/// <summary>Claims the bond points of a check point, once; the server knows how many they are.</summary>
public sealed class SetCharaBond : Base
{
    KITRA.Data.CharacterManager.CharaData? chara;
    string checkPoint = "";

    public override void SetCommand(Command cmd)
    {
        var id = ArgNext(cmd);
        if (ToInt(ArgNext(cmd)) == null)
            return;
        ArgSkip(3);
        checkPoint = ArgNext(cmd);
        if ((id.StartsWith('C') ? chapterData.character.Get(id)?.charaNo : ToInt(id)) is { } charaNo)
            chara = KITRA.Data.CharacterManager.GetByNo(charaNo);
    }

    public override IEnumerator Exec()
    {
        if (
            chara is not { CharaId: >= 1 and var charaId }
            || ScenarioSaveDataManager.GetLpPoint(main.scenarioCode, checkPoint) is not { is_get: 0 } point
        )
            yield break;
        var before = (chara.RelativeLp, chara.Lp, chara.Ll);
        var call = new ScenarioLpPoint { post_data = { lp_point_id = point.id, character_id = charaId } };
        yield return call.SendCovered();
        if (call.Status != Status.Success || KITRA.Data.CharacterManager.GetById(charaId) is not { } after)
            yield break;
        var gain = after.Lp - before.Lp;
        if (JobDataManager.AddBeforeResult(charaId, gain) is { } seen)
            before = (seen.RelativeLp, seen.Lp, seen.Ll);
        Relation.RelationInfoUI.Create(charaId, gain, before.RelativeLp, before.Ll);
        point.is_get = 1;
    }
}
