namespace KITRA.SceneZevevida.UI.DressupMenu.MenuIcon;

using KITRA.Network.Response;
using KITRA.SceneZevevida.Modal;

/// <summary>One entry of a dress-up list. A tap applies it or, while it is locked, tells where to get it.</summary>
public abstract class BaseMenuIcon : UIBase
{
    const float ExtentionTime = .3f;

    public required ButtonExtention iconButton;
    public required Node iconSelect,
        iconLock,
        iconNew;
    public Text? buttonText;

    /// <summary>The press has shown the title, so its release applies nothing.</summary>
    bool isLongPress;
    TextBox? textBox;

    public int CollectionId { get; private set; }
    public bool IsUnLocked { get; private set; }
    public bool IsNew { get; private set; }
    public bool IsSelected { get; private set; }

    /// <summary>The character whom the how-to-get dialog is about; 0 for none.</summary>
    protected virtual int Owner => 0;

    public MasterCollection.List? GetCollection() => ResponseCache.GetMasterCollection(CollectionId);

    public void Initialize(Collection.List.Thing entry)
    {
        CollectionId = entry.id;
        Node.Name = $"Item{entry.id}";
        IsUnLocked = entry.is_get == 1;
        iconLock.Active = !IsUnLocked;
        SetIsNew(IsUnLocked && entry.is_view != 1);
        iconButton.LongPressIntervalSeconds = ExtentionTime;
        SetButtonListener(iconButton, OnClick);
        if (GetCollection() is { } collection)
            Show(collection);
    }

    /// <summary>Puts the item's picture or title on the icon.</summary>
    protected virtual void Show(MasterCollection.List collection) => SetText(buttonText, collection.title);

    protected abstract void Apply();

    /// <summary>The item was tapped while it is the selected one.</summary>
    protected virtual void Retry() { }

    /// <summary>Moves the list's selection mark here.</summary>
    protected virtual void Select() => DressupMenuManager.SelectMenuIcon(this, false);

    /// <param name="buttonSetting">The selected icon cannot be pressed.</param>
    public void IsSelect(bool bSelect, bool buttonSetting)
    {
        IsSelected = bSelect;
        iconSelect.Active = bSelect;
        SetButtonInteractable(iconButton, !(bSelect && buttonSetting));
    }

    void SetIsNew(bool bNew)
    {
        IsNew = bNew;
        iconNew.Active = bNew;
    }

    void OnClick()
    {
        if (isLongPress)
            return;
        if (IsUnLocked)
        {
            if (IsSelected)
                Retry();
            else
                Apply();
            Select();
            ViewCollection();
        }
        else if (ZevevidaModalManager.Instance is { } dialogs && GetCollection() is { } collection)
            ZevevidaSystem.StartCoroutineByInstance(dialogs.OpenHowToGetReward(collection, Owner));
        SePlayer.PlaySE(SeId.Select, false);
        DressupMenuManager.UpdateViewCurrentMenu();
    }

    void ViewCollection()
    {
        if (!IsNew)
            return;
        SetIsNew(false);
        DressupCollectionManager.SetViewCollection(
            ZevevidaSystem.CharacterType,
            CollectionId,
            GetCollection()?.collection_type ?? 0
        );
        ZevevidaSystem.StartCoroutineByInstance(ZevevidaApiManager.CallViewCollectionApi([CollectionId]));
    }

    /// <summary>For icons that show a picture in place of their title.</summary>
    protected void ShowTitleWhileHeld(string title)
    {
        SetButtonOnLongPressListener(iconButton, () =>
        {
            isLongPress = true;
            var top = Node.ToWorld(new(0, Node.Height / 2));
            textBox = TextBoxCreater.Instance?.CreateTextBox(top.X, top.Y, title);
        });
        SetButtonPressEndedListener(iconButton, EndPress);
    }

    protected override void OnDisable() => EndPress();

    void EndPress()
    {
        isLongPress = false;
        textBox?.Node.Destroy();
        textBox = null;
    }
}
