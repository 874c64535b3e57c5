namespace KITRA.Chat.Room.Select;

using KITRA.Common;
using Reply = KITRA.Adv.Select.Data;

/// <summary>One reply on offer: words or a stamp, its price, and whether it was given before.</summary>
public sealed class ReplyItem : UIBase
{
    const float PriceWidth = 104;

    public required Button button;
    public required ClipPlayer anmPick;
    public required Text textCost;
    public Text? textSelect;
    public RawPicture? imageStamp;
    public required Node goCostRoot,
        goSelect;
    public Node? goMarkDone;

    /// <summary>The clips for being picked and for being passed over.</summary>
    public string clipPicked = "",
        clipNotPicked = "";

    string lastPlayAnimationName = "";

    public Reply? Data { get; private set; }

    public void Init(Reply data, Action onTap)
    {
        Data = data;
        var showsPrice = data.IsPurchase && !(imageStamp != null && data.IsSelected);
        goCostRoot.Active = showsPrice;
        textCost.Value = $"{data.PurchaseCost:#,0}";
        goSelect.Active = data.IsSelected;
        SetActive(goMarkDone, data.IsPaid);
        SetButtonListener(button, onTap);
        if (imageStamp != null)
            PictureRequest.Load(data.cmd.GeneralImageId, imageStamp);
        if (textSelect == null)
            return;
        if (showsPrice)
            textSelect.Node.OffsetMax -= new System.Numerics.Vector2(PriceWidth, 0);
        textSelect.Value = MessageUtility.GetEllipsis(data.ShownText, textSelect, textSelect.Node.Size, 2);
    }

    public void ShowPicked(bool isPicked)
    {
        var clip = isPicked ? clipPicked : clipNotPicked;
        if (clip != lastPlayAnimationName)
            anmPick.Play(clip);
        lastPlayAnimationName = clip;
    }
}
