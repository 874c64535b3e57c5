namespace KITRA.Adv.Commands;

/// <summary>Posts a movie, which may have a price.</summary>
public sealed class SnsMovie : SnsPost
{
    public string moviePath = "",
        checkPoint = "",
        thumbnailPath = "";
    public int purchaseCost;

    public override void SetCommand(Command cmd)
    {
        base.SetCommand(cmd);
        moviePath = ArgNext(cmd);
        purchaseCost = ArgNextInt(cmd);
        checkPoint = ArgNext(cmd);
        thumbnailPath = ArgNext(cmd);
    }

    protected override IEnumerator Post(bool bFirstMessage) => ExecuteMovie(true, false, bFirstMessage);

    protected override void Record(Data.ChatData.Data chatData) =>
        chatData.AddMovie(charaId, name, moviePath, purchaseCost, thumbnailPath, checkPoint);

    public IEnumerator ExecuteMovie(bool bWait, bool bRestore, bool bFirstMessage) =>
        AddBubble(ShownName, LocalizeManager.Get("ADV_LOG_MOVIE"), bWait, bRestore, (talk, id) =>
            talk.AddMovie(
                id,
                charaId,
                ShownName,
                moviePath,
                purchaseCost,
                thumbnailPath,
                ScenarioSaveDataManager.GetMovie(main.scenarioCode, checkPoint),
                bRestore,
                bFirstMessage
            )
        );
}
