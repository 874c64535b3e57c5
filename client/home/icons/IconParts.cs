namespace KITRA.SceneHome.UI.MenuIcon;

/// <summary>The parts of an icon's template. The app's own icon class is added beside it later, so it cannot be bound itself.</summary>
public sealed class IconParts : Component
{
    /// <summary>All that is seen of the icon.</summary>
    public Node? face;
    public ButtonExtention? button;
    public RawPicture? image;
    public Text? textAppName;
    public BadgeNumIcon? badgeNumIcon;
    public BadgeNumFriendIcon? badgeNumFriend;
    public ClipPlayer? animation;

    /// <summary>Shakes the picture like a ringing telephone.</summary>
    public ClipPlayer? ring;

    /// <summary>The countdown of an event.</summary>
    public Node? limitTag;
    public Text? textLimit;

    /// <summary>The tag that announces an offer: free draws, no AP, all open.</summary>
    public Node? offerTag;
    public Text? textOffer;
    public Node? questBubble,
        questPen,
        questLamp;
    public Text? textQuestBubble;
    public Node? markCompleted,
        markSoldOut,
        markEnded,
        markReproduce;
    public Particles? sparkle,
        installSparks;

    /// <summary>Parent of a folder's small pictures.</summary>
    public Node? folderGrid;
}
