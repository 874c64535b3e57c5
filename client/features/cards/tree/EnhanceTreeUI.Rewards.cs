namespace KITRA.SceneContacts;

using KITRA.Common;
using KITRA.Common.Card;
using KITRA.SceneBattle;
using SceneChat = KITRA.SceneChat.SceneChat;
using SceneOption = KITRA.SceneOption.SceneOption;
using SceneZevevida = KITRA.SceneZevevida.SceneZevevida;
using TreeNode = KITRA.Network.Response.CardTree.Tree;

// Taps on nodes, and playing the rewards that have been won.
public sealed partial class EnhanceTreeUI
{
    public required BattleCutinMoviePlayer battleCutinMoviePlayer;
    public required MovieView imageMovie;
    public required Button movieButton;
    Action<bool>? headerActiveAct;

    /// <summary>How to hide the header while a film plays.</summary>
    public void SetHeaderActiveAction(Action<bool> act) => headerActiveAct = act;

    protected override void OnDestroy()
    {
        battleCutinMoviePlayer.Dispose();
        base.OnDestroy();
    }

    void IconTap(TreeNode node)
    {
        if (!node.IsReleased())
        {
            OpenNodeDialog(node);
            return;
        }
        switch (node.RewardType())
        {
            case CollectionType.Phone:
                modalUI.StartRoutine(modalUI.PhoneCall(node, isCall: true));
                break;
            case CollectionType.Chat:
                SceneChat.PlayChat(node.collection_id);
                break;
            case CollectionType.Icon:
                SceneOption.OpenIconChange();
                break;
            case CollectionType.Frame:
                SceneOption.OpenFrameChange();
                break;
            case CollectionType.Movie:
                StartRoutine(CutinMoviePlay());
                break;
            case CollectionType.Voice
            or CollectionType.Costume
            or CollectionType.Image
            or CollectionType.Bgm
            or CollectionType.MovieStill
            or CollectionType.Still:
                SceneZevevida.PlayScene(node.Collection()!, Card.IsChara ? Card.Face.CharaId : 0);
                break;
        }
    }

    /// <summary>A tap or the back key ends the film early.</summary>
    IEnumerator CutinMoviePlay()
    {
        var player = battleCutinMoviePlayer;
        yield return ContactsApiManager.Covered(CardMovieLoader.Load(player.Prepare, cardId));
        if (player.Status != VemraUtil.MoviePlayer.MovieStatus.FinishPrepare)
            yield break;
        var isSkipped = false;
        Action skip = () => isSkipped = true;
        SetButtonListener(movieButton, skip);
        BackButtonManager.SetBackAction(skip);
        ShowMovie(true);
        ToastCommonManager.Clear();
        using var hold = new Hold(Off.Overlays);
        try
        {
            yield return player.Play(imageMovie);
            yield return Wait.Until(() => isSkipped || player.IsFinished);
        }
        finally
        {
            player.Stop();
            BackButtonManager.DelItemBackAction(skip);
            ShowMovie(false);
        }
    }

    void ShowMovie(bool isShown)
    {
        movieButton.Node.Active = isShown;
        headerActiveAct?.Invoke(!isShown);
    }
}
