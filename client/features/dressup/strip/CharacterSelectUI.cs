/*
 * Shows the selected character's name plate and a strip with one face for each entry in the
 * dress-up list. UpdateIcons lines the faces up on its first call, and on later calls only
 * refreshes the marks, the plate and the toggle's picture, then closes the strip. The toggle
 * carries the open state: Close merely sets it to false, while its listener OnValueChanged shows
 * or hides the strip, turns the arrow and registers the back action.
 */
namespace KITRA.SceneZevevida.UI.CharacterSelect;

using KITRA.Common;
using KITRA.SceneQuest.UI;

/// <summary>The name plate of the selected character, and the strip of faces that it opens.</summary>
public sealed class CharacterSelectUI : UIBase
{
    /// <summary>By character, from 1.</summary>
    public List<Color> nameColors = [];
    public required IconCharacter iconTemplate;
    public required Toggle toggle;
    public required Node rootCharacter,
        rootContent,
        arrow,
        iconNew;
    public required Button buttonCloseWid;
    public required Picture plate;
    public required Text nameText;
    public required RawPicture iconToggleSelectChara;

    readonly List<IconCharacter> charaIconList = [];
    bool isInitialized;

    protected override void OnCreate()
    {
        SetToggleListener(toggle, OnValueChanged);
        SetButtonListener(buttonCloseWid, Close);
        rootCharacter.Active = false;
    }

    public void UpdateIcons()
    {
        // Lining up appends to charaIconList, so a second run would show each face twice.
        if (!isInitialized)
            LineupIcons();
        isInitialized = true;
        UpdateIconInfo();
        UpdateNameplate();
        UpdateSelectCharaIcon();
        Close();
    }

    void LineupIcons()
    {
        foreach (var owned in DressupCollectionManager.dressupList)
        {
            if (Instantiate(iconTemplate, rootContent) is not { } icon)
                return;
            // This has to precede the check for the dot below, which reads CharacterId; until it
            // is initialized, an icon answers -1.
            icon.Initialize(owned.CharacterID, GetCharaColor(owned.CharacterID));
            SetActive(icon, true);
            charaIconList.Add(icon);
        }
        // The dot only points the way to the strip, so it goes once that has been opened.
        iconNew.Active = charaIconList.Exists(icon => icon.HasNewItems && icon.CharacterId != ZevevidaSystem.CharacterType);
    }

    /// <summary>
    /// Ids count from 1 and the list from 0, so character 3 takes nameColors[2]; an id of 0 or past
    /// the end gets white.
    /// </summary>
    Color GetCharaColor(int chara_id) => chara_id >= 1 && chara_id <= nameColors.Count ? nameColors[chara_id - 1] : Color.White;

    /// <summary>
    /// The id is padded to three digits: 7 loads icon_chara_little_ch007.
    /// </summary>
    public static void LoadCharaIcon(int charaId, RawPicture? image) =>
        PictureRequest.Load($"LittleCharaIcon/icon_chara_little_ch{charaId:000}", image);

    void UpdateIconInfo() => charaIconList.ForEach(icon => icon.UpdateInfo());

    void UpdateNameplate()
    {
        // Without master data the plate keeps its former name and picture; without a sprite only
        // the picture stays.
        if (ResponseCache.GetMasterCharacterFromId(ZevevidaSystem.CharacterType) is not { } character)
            return;
        nameText.Value = character.title;
        if (Tempers.NamePlate(character.character_id) is { } sprite)
            plate.Sprite = sprite;
    }

    void UpdateSelectCharaIcon() => LoadCharaIcon(ZevevidaSystem.CharacterType, iconToggleSelectChara);

    void OnValueChanged(bool isOn)
    {
        SePlayer.PlaySE(isOn ? SeId.DecideSmall : SeId.Cancel, false);
        rootCharacter.Active = isOn;
        arrow.Rotation = isOn ? -90 : 90;
        if (!isOn)
        {
            // Close is registered as the back action only while the strip is open, so it is taken
            // off here.
            BackButtonManager.DelItemBackAction(Close);
            return;
        }
        ZevevidaUI.StopDrawMessageProc();
        iconNew.Active = false;
        // The selection, the home character or the new items may have changed since the last
        // refresh.
        UpdateIconInfo();
        BackButtonManager.SetBackAction(Close);
        foreach (var (index, icon) in charaIconList.Index())
            ListEntrance.Show(icon.Node, index);
    }

    public void Close() => SetToggleValue(toggle, false);
}
