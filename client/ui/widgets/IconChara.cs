namespace KITRA;

using KITRA.Common;
using KITRA.Relation;

/// <summary>The little head beside a call, a chat, a voice or a still: whose it is.</summary>
public sealed class IconChara : UIBase
{
    public required RawPicture VoiceIcon,
        PhoneIcon,
        ChatIcon,
        StillIcon;

    public void SetChara(CollectionType type, int charaId)
    {
        if (charaId == 0)
            return;
        HideAll();
        if (ResponseCache.MetaGetData?.GetCharacterFromId(charaId) is not { type: 1 or 2 })
            SetOther(type);
        else if (IconOf(type) is { } icon)
            CharaIconLoader.LoadLittleIcon(icon, charaId, null);
    }

    public void SetGroupChat()
    {
        HideAll();
        Load(ChatIcon, "group");
    }

    void SetOther(CollectionType type)
    {
        if (IconOf(type) is { } icon)
            Load(icon, "other");
    }

    /// <summary>Entries of other types have no head.</summary>
    RawPicture? IconOf(CollectionType type)
    {
        var isKnown = type is CollectionType.Phone or CollectionType.Chat or CollectionType.Voice or CollectionType.Still;
        if (!isKnown)
            SetActive(Node, false);
        return type switch
        {
            CollectionType.Phone => PhoneIcon,
            CollectionType.Chat => ChatIcon,
            CollectionType.Voice => VoiceIcon,
            CollectionType.Still => StillIcon,
            _ => null,
        };
    }

    void HideAll()
    {
        SetActive(Node, true);
        foreach (var icon in (ReadOnlySpan<RawPicture?>)[VoiceIcon, PhoneIcon, ChatIcon, StillIcon])
            SetActive(icon, false);
    }

    static void Load(RawPicture? icon, string name) =>
        PictureRequest.Load($"LittleCharaIcon/icon_chara_little_{name}", icon, tag: LoadTagGenerator.GenerateTagByHome());
}
