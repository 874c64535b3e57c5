namespace KITRA.Phone;

using KITRA.Common;
using KITRA.Common.Bonds;
using KITRA.Network.Response;

/// <summary>A row with a person's face, name and bond.</summary>
public abstract class PersonRow : UIBase
{
    public required Button button;
    public required RowLook look;
    public required RawPicture imageCharaIcon;
    public required Node defaultIcon;
    public required Text textCharaName;
    public required BondsViewController bondsVC;

    protected void Show(MasterCharacter.List person, Action onTap)
    {
        var bond = CharacterManager.GetById(person.character_id);
        textCharaName.Value = person.title;
        PictureRequest.Load(person.SnsIconPath, imageCharaIcon, defaultIcon);
        look.SetPerson(person.no);
        bondsVC.Node.Active = bond != null;
        bondsVC.Set(bond);
        SetButtonListener(button, () =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            onTap();
        });
    }
}
