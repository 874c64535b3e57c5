/*
 * Names the place where a card can be got, with an icon, and switches the labels for known,
 * unknown, coming and ended. Init takes the route chosen by the card's Access and sends it either
 * to ShowApp, for a fixed part of the game, or to ShowEvent, which also checks the dates. Both end
 * in ShowPlace for text and icon, and ShowState alone sets the four labels.
 */
namespace KITRA.Modal.Pickup;

using KITRA.App;
using KITRA.Common;
using KITRA.SceneHome.UI;
using TexType = KITRA.SceneHome.UI.AppIconCreator.TexType;

/// <summary>Tells where the card can be had, and whether that event is still to come or over.</summary>
public sealed class EventInfo : UIBase
{
    public required RawPicture imageIconEvent;
    public required Text textEventInfo;
    public required Node goEventEndRoot,
        goEventComingSoonRoot,
        goEventExistRoot,
        goEventNoneRoot;

    /// <param name="isFromBoard">The player looks at a fortune board that has the card, so no other place is named.</param>
    public void Init(ICardData cardData, bool bRevival, bool isFromBoard)
    {
        PictureRequest.Begin(imageIconEvent);
        textEventInfo.Value = "";
        ShowState(isKnown: cardData.Access != null);
        if (cardData.Access is not { } route)
            return;
        switch ((TaAccessType)route.access_type)
        {
            // Has to stay first: it matches whatever the access type, so that the board wins over
            // the card's own route.
            case var _ when isFromBoard:
                ShowApp(TexType.TEX_GACHA, "HOME_APP_GACHA");
                break;
            // Must precede the plain Gacha case. Here route.id is a board's id, and the event's id
            // comes from that board's data.
            case TaAccessType.Gacha when ResponseCache.GetMasterGacha(route.id) is { event_id: not 0 } gacha:
                ShowEvent(gacha.event_id, bRevival);
                break;
            case TaAccessType.Gacha:
                ShowApp(TexType.TEX_GACHA, "HOME_APP_GACHA");
                break;
            case TaAccessType.Part or TaAccessType.PartClear:
                ShowApp(TexType.TEX_QUEST, "HOME_APP_QUEST");
                break;
            case TaAccessType.ShopLineup:
                ShowApp(TexType.TEX_SHOP, "HOME_APP_SHOP");
                break;
            case TaAccessType.Mission:
                ShowApp(TexType.TEX_TODO, "HOME_APP_MISSION");
                break;
            case TaAccessType.Hunt or TaAccessType.Ranking:
                // For these types route.id is itself the event's id.
                ShowEvent(route.id, bRevival);
                break;
        }
    }

    void ShowApp(TexType icon, string nameKey) => ShowPlace(LocalizeManager.Get(nameKey), AppIconCreator.GetTexPath(icon, ""));

    void ShowEvent(int eventId, bool bRevival)
    {
        if (ResponseCache.GetMasterEvent(eventId) is not { } master)
        {
            // Takes back the known state that Init has already set.
            ShowState(isKnown: false);
            return;
        }
        ShowPlace(master.title, AppIconCreator.CreateEventIconTexPath(eventId));
        // The start is included and the end is not: for an event from 12:00 to 18:00, 12:00 is
        // neither coming nor over, and 18:00 is over. An empty text means no limit, and a revival
        // never counts as over.
        ShowState(
            isKnown: true,
            isComing: master.start != "" && GameTimer.Now < master.Start,
            isOver: !bRevival && master.end != "" && GameTimer.Now >= master.End
        );
    }

    void ShowPlace(string name, string iconPath)
    {
        textEventInfo.Value = LocalizeManager.Format("PICKUP_GET_TEXT", name);
        PictureRequest.Load(iconPath, imageIconEvent);
    }

    void ShowState(bool isKnown, bool isComing = false, bool isOver = false)
    {
        goEventExistRoot.Active = isKnown;
        goEventNoneRoot.Active = !isKnown;
        // An unknown place also reads as coming soon. For a known one, being over takes
        // precedence.
        goEventComingSoonRoot.Active = !isKnown || (isComing && !isOver);
        goEventEndRoot.Active = isOver;
    }
}
