namespace KITRA.Option.User;

using KITRA.Network.Response;

/// <summary>One cell of the icon or frame grid. Cells are reused while the grid scrolls.</summary>
public abstract class CollectionItem : UIBase
{
    public required Toggle toggle;
    public required Node goSelected,
        goMarkNew;

    public Action<Icon.List>? OnChange { get; set; }
    public int CollectionId { get; private set; }

    public bool IsInteractable
    {
        set => SetButtonInteractable(toggle, value);
    }

    public virtual void Init(Icon.List data, int currentCollectionId)
    {
        CollectionId = data.id;
        Node.Name = $"Item{data.id}";
        Set(data.id == currentCollectionId);
        SetNew(data is { is_get: not 0, is_new: not 0, is_set: 0 });
        SetToggleListener(toggle, _ => OnChange?.Invoke(data));
        LoadIcon(data.id);
    }

    public void Set(bool flag)
    {
        toggle.SetSilently(flag);
        goSelected.Active = flag;
        IsInteractable = !flag;
    }

    public void SetNew(bool flag) => goMarkNew.Active = flag;

    protected abstract void LoadIcon(int id);
}
