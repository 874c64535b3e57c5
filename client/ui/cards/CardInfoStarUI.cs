namespace KITRA.SceneContacts;

/// <summary>One rank star.</summary>
public sealed class CardInfoStarUI : UIBase
{
    public enum starSize
    {
        s,
        normal,
    }

    public required Picture star,
        star_on;

    /// <summary>At the top rank every lit star has a picture of its own.</summary>
    public void Init(bool isOn, bool isChangeStar, bool isMaxRank, starSize starOnSize = starSize.normal)
    {
        star_on.Node.Active = isOn;
        var path = (starOnSize, isMaxRank) switch
        {
            (starSize.normal, true) => "Contacts/icon_star/Rank_On_Max",
            (starSize.normal, false) => "Contacts/icon_star/Rank_On",
            (starSize.s, true) => "Contacts/icon_star/Rank_S_On_Max",
            (starSize.s, false) => "Contacts/icon_star/Rank_S_On",
            _ => null,
        };
        if (isChangeStar && path != null)
            star_on.Sprite = Assets.Sprite(path);
    }
}
