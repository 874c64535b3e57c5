namespace KITRA.SceneQuest.UI;

/// <summary>Tells that the story has no further chapter yet, and where to read about the next.</summary>
public sealed class ModalQuestNextOpen : StorePageModal
{
    public required Modal.Button buttonClose;
    public required Modal.Button buttonPlay;
    bool bFinished;

    /// <summary>Ends when the notice has closed.</summary>
    public override IEnumerator Open()
    {
        // Without an address, neither the words nor a button lead to the store.
        var storePage = ServerSettingManager.GetUrl(ServerSettingType.OrvekStoreUrlAndroid);
        buttonPlay.Node.Active = storePage != "";
        textSentence.Value = LocalizeManager.Get(
            storePage != "" ? "QUEST_NEXTOPEN_TEXT" : "QUEST_NEXT_OPEN_REQUIRE_MODAL_CHAPTER_UNDELIVERED"
        );
        buttonClose.Init(LocalizeManager.Get("QUEST_NEXTOPEN_BUTTON_CLOSE"), SetFinish);
        buttonBg?.SetButtonListener(SetFinish);
        buttonPlay.Init(LocalizeManager.Get("QUEST_NEXTOPEN_BUTTON_PLAY_ANDROID"), () => OpenStorePage(storePage));
        yield return base.Open();
        yield return Wait.Until(() => bFinished);
        yield return Close();
    }

    public void SetFinish() => bFinished = true;

    protected override void OnBackButton() => SetFinish();
}
