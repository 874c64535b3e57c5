namespace KITRA.SceneContacts;

/// <summary>A mark that shows only during the player's birthday event.</summary>
public sealed class ContactsBirthdayMarkUI : UIBase
{
    public required Node mark;

    public void Set() => mark.Active = UserBirthdayEventDataManager.IsOpenUserBirthdayEvent;

    protected override void OnEnable() => Set();

    protected override void OnFrame() => Set();
}
