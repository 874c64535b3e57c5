namespace KITRA.SceneContacts;

using Engine;
using KITRA.Data;

/// <summary>A mark that shows only during the player's birthday event.</summary>
public sealed class ContactsBirthdayMarkUI : UIBase
{
    public Node? mark;

    public void Set() => SetActive(mark, UserBirthdayEventDataManager.IsOpenUserBirthdayEvent);

    protected override void OnEnable() => Set();
}
