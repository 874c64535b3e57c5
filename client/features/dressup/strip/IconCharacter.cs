/*
 * Draws one character's face and, on a tap, asks ZevevidaSystem to change to that character.
 * Initialize sets what stays the same, the id, name and picture, while UpdateInfo redraws the
 * marks that change and can be called repeatedly.
 */
namespace KITRA.SceneZevevida.UI.CharacterSelect;

/// <summary>One face of the character strip.</summary>
public sealed class IconCharacter : UIBase
{
    public required Button button;
    public required RawPicture iconChara;
    public required Text textName;
    public required Node iconSelect,
        iconNew,
        iconHome;

    public int CharacterId { get; private set; } = -1;
    /// <summary>
    /// Without collection data the comparison is null &gt; 0, which is false, so nothing counts as
    /// new.
    /// </summary>
    public bool HasNewItems => DressupCollectionManager.GetDataFromCharaID(CharacterId)?.NewViewCollectionCount() > 0;

    protected override void OnCreate() => SetButtonListener(button, () =>
        {
            ZevevidaSystem.ChangeCharacter(CharacterId);
            Sound.Manager.StopVoice();
            SePlayer.PlaySE(SeId.DecideSmall, false);
        });

    public void Initialize(int chara_id, Color text_color)
    {
        // Stored before the lookup, so UpdateInfo still compares the right id when master data is
        // missing.
        CharacterId = chara_id;
        Node.Name = $"Student{chara_id}";
        if (CharacterManager.GetById(chara_id)?.MasterCharacter is not { } character)
            return;
        textName.Value = SaveData.Language == LanguageId.Japanese ? character.short_title : character.title;
        textName.Color = text_color;
        CharacterSelectUI.LoadCharaIcon(chara_id, iconChara);
    }

    public void UpdateInfo()
    {
        var isSelected = CharacterId == ZevevidaSystem.CharacterType;
        iconSelect.Active = isSelected;
        // The selected face takes no taps, which avoids changing to the character already shown.
        SetButtonInteractable(button, !isSelected);
        iconHome.Active = CharacterId == DressupSetManager.HomeSettingCharaID;
        iconNew.Active = HasNewItems;
    }
}
