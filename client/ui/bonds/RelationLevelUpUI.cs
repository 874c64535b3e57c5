namespace KITRA.Relation;

using System.Collections;
using Engine;
using KITRA.Data;

/// <summary>The toast that announces a new bond level.</summary>
public sealed class RelationLevelUpUI : UIBase
{
    public RawPicture? iconChara_M;
    public Node? iconCharaDefault;
    public Text? charaNameText,
        prevLevelText,
        nextLevelText;
    public ClipPlayer? anim;

    /// <summary>Shows itself for as long as its clip plays; run it on another host.</summary>
    public IEnumerator Show(CharacterManager.CharaData chara, int prevLevel, int nextLevel)
    {
        if (chara.MasterCharacter is not { } master)
            yield break;
        SetActive(iconCharaDefault, true);
        CharaIconLoader.LoadRelationLevelIcon(iconChara_M, chara.CharaId, () =>
            SetActive(iconCharaDefault, iconChara_M?.Texture == null)
        );
        SetText(charaNameText, master.title);
        SetText(prevLevelText, $"Lv.{prevLevel:#,0}");
        UpdateLevel(nextLevel);
        Node.Active = true;
        yield return anim?.Play("Bonds_Toast_LVUP");
        Node.Active = false;
    }

    public void UpdateLevel(int level) => SetText(nextLevelText, $"Lv.{level:#,0}");
}
