namespace KITRA.Phone;

using Engine;
using KITRA.Common;
using KITRA.Common.Bonds;
using KITRA.Data;
using KITRA.Network.Response;
using KITRA.Util.Sound;

/// <summary>A row with a person's face, name and bond.</summary>
public abstract class PersonRow : UIBase
{
    public Button? button;
    public RowLook? look;
    public RawPicture? imageCharaIcon;
    public Node? defaultIcon;
    public Text? textCharaName;
    public BondsViewController? bondsVC;

    protected void Show(MasterCharacter.List person, Action onTap)
    {
        var bond = CharacterManager.GetById(person.character_id);
        SetText(textCharaName, person.title);
        PictureRequest.Load(person.SnsIconPath, imageCharaIcon, defaultIcon);
        look?.SetPerson(person.no);
        SetActive(bondsVC, bond != null);
        bondsVC?.Set(bond);
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            onTap();
        });
    }
}
