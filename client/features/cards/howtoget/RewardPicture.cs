namespace KITRA.SceneContacts;

using System.Numerics;
using KITRA.Common;
using KITRA.Common.Card;
using KITRA.Common.Item;
using KITRA.Network.Response;
using KITRA.SceneZevevida.UI;
using VemraUtil.Scene;

/// <summary>A collection reward shown large: its own picture if it has one, else the badge of its kind. Template "Contacts/RewardPicture".</summary>
public sealed class RewardPicture : UIBase
{
    /// <summary>People in costume are drawn to the knees: so much below the mask's edge makes them fade out there.</summary>
    const float HiddenOfCostume = 16;

    public required RawPicture image;
    public required Picture icon;
    public required Node moveStillMark,
        goRareEffect;

    public void Show(MasterCollection.List collection, int charaId)
    {
        var master = ResponseCache.MetaGetData!;
        var type = (CollectionType)collection.collection_type;
        var id = collection.collection_id;
        var request = PictureRequest.Begin(image, icon.Node);
        icon.Sprite = NodeLook.RewardIcon(type);
        image.Node.AnchoredPosition = new(0, type == CollectionType.Costume ? -HiddenOfCostume : 0);
        moveStillMark.Active =
            type == CollectionType.MovieStill
            || type == CollectionType.Image && master.GetMasterHomeImage(id) is { IsMultiBg: true };
        goRareEffect.Active = type == CollectionType.Frame && master.GetFrame(id) is { is_effect: 1 };
        switch (type)
        {
            case CollectionType.Costume:
                CostumeIconLoader.Load(collection, charaId > 0 ? charaId : collection.GetCharaId(), Fit, "");
                break;
            case CollectionType.Image or CollectionType.Still:
                SceneManager.StartCoroutineByInstance(CollectionIcons.LoadWallpaper(collection.collection_code, Fit));
                break;
            case CollectionType.MovieStill when CardFace.Find(collection.card_id) is { IsKnown: true } card:
                var print = StillLoops.ImageNo(
                    MovieStills.Of(card.CardId).FirstOrDefault(still => still.CollectionId == id).Type
                );
                CardLoader.StartCoroutineByInstance(CardLoader.LoadCardLSWithCallback(card.Code, print, Fit));
                break;
            case CollectionType.Icon:
                UserIconLoader.Load(UserIconLoader.IconType.Large, id, Fit);
                break;
            case CollectionType.Frame:
                UserIconFrameLoader.Load(UserIconFrameLoader.IconType.Large, id, Fit);
                break;
        }

        void Fit(Texture? texture)
        {
            if (request.Show(texture))
                image.Node.Size =
                    new Vector2(texture!.Width, texture.Height) * Node.Width / Math.Max(texture.Width, texture.Height);
        }
    }
}
