namespace KITRA.Gacha.UI;

using VemraUtil.Animation;
using Answer = KITRA.Network.Response.GachaResult;

/// <summary>What the letters said, all at a glance, with the bonus that they earned.</summary>
public sealed class GachaResult : UIBase
{
    public required AnimationInOut animInOut;
    public required GachaResultViewController resultManyView;
    public required ResultBonusInfo bonusInfo;
    public required KITRA.Modal.Button okButton;
    public required UIEventTrigger eventTriggerBack;

    Answer response = new();
    int gachaId;
    bool canClose;

    public bool IsOpen => this.Exists() && Node.Active;

    /// <summary>The player is still reading. After the OK it stays open until it has faded out.</summary>
    public bool IsRead => this.Exists() && canClose;

    protected override void OnEnable() => StartRoutine(Hold.Lasting(Off.Notices));

    public void Init(Answer answer, int drawnGachaId)
    {
        response = answer;
        gachaId = drawnGachaId;
    }

    public IEnumerator Enter()
    {
        using var still = new Hold(Off.BackKey);
        // Before a card can be opened, whose own action must come first.
        BackButtonManager.SetBackAction(OnClick_Ok);
        Node.Active = true;
        // It comes when it can be used.
        okButton.Node.Active = false;
        okButton.SetButtonListener(OnClick_Ok, false);
        LetEnterPress(okButton);
        SetEventTriggerOnClick(eventTriggerBack, OnClick_Ok);
        resultManyView.Clear();
        foreach (var lot in response.lot ?? [])
            resultManyView.Add(ShowPictures).Init(lot.card_result, lot.item_id, lot.get_count);
        var bonus = response.count_reward?.FirstOrDefault();
        bonusInfo.OnDetailsClosed = ShowPictures;
        bonusInfo.Init(bonus, gachaId);

        SePlayer.PlaySE(SeId.ShowPopup, false);
        animInOut.SetAnimationName(bonus == null ? "Wid_In" : "Wid_Omake_In", "Wid_Out");
        yield return animInOut.In();
        yield return resultManyView.PlayItemChange();
        canClose = true;
        okButton.Node.Active = true;
    }

    /// <summary>The bonus may be a card that lies among the letters, too.</summary>
    void ShowPictures()
    {
        resultManyView.ShowPictures();
        bonusInfo.ShowPicture();
    }

    void OnClick_Ok()
    {
        if (!canClose)
            return;
        canClose = false;
        BackButtonManager.DelItemBackAction(OnClick_Ok);
        SePlayer.PlaySE(SeId.ShowPopup, false);
        animInOut.Out(() => Node.Active = false);
    }
}
