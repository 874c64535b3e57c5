namespace KITRA.Adv.Commands;

/// <summary>Posts a photo, which may have a price.</summary>
public sealed class SnsImage : SnsPost
{
    public string image = "",
        checkPoint = "";
    public int purchaseCost;

    public override void SetCommand(Command cmd)
    {
        base.SetCommand(cmd);
        image = ArgNext(cmd);
        purchaseCost = ArgNextInt(cmd);
        checkPoint = ArgNext(cmd);
    }

    protected override IEnumerator Post(bool bFirstMessage) => ExecuteImage(true, false, bFirstMessage);

    protected override void Record(Data.ChatData.Data chatData) =>
        chatData.AddImage(charaId, name, image, purchaseCost, checkPoint);

    public IEnumerator ExecuteImage(bool bWait, bool bRestore, bool bFirstMessage) =>
        AddBubble(ShownName, LocalizeManager.Get("ADV_LOG_IMAGE"), bWait, bRestore, (talk, id) =>
            talk.AddImage(
                id,
                charaId,
                ShownName,
                image,
                purchaseCost,
                ScenarioSaveDataManager.GetPhoto(main.scenarioCode, checkPoint),
                bRestore,
                bFirstMessage
            )
        );
}
