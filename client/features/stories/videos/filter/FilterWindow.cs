/*
 * Lets the player pick a category through the ChoiceWindow on the same node. FilterButton opens it
 * and turns its arrow until the window has closed; the choice goes out through OnSelectCategory,
 * and categoryId keeps the tick for the next opening.
 */
namespace KITRA.SceneZuderIrir;

using global::UI;

/// <summary>Chooses the category of videos that the list shows.</summary>
public sealed class FilterWindow : UIBase
{
    [Runtime]
    public Action<int>? OnSelectCategory;

    int categoryId;

    public void Init(int initialCategoryId) => categoryId = initialCategoryId;

    public IEnumerator Open()
    {
        // A fixed copy, so that the index which comes back points to the same category as the line
        // that was shown.
        var categories = MovieDataManager.Categories.ToArray();
        var lines = categories.Select(category => (category.title, category.id == categoryId));
        return Node.Get<ChoiceWindow>()!
            .Open(LocalizeManager.Get("ZUDERIRIR_CATEGORY_TITLE"), lines, index =>
            {
                categoryId = categories[index].id;
                OnSelectCategory?.Invoke(categoryId);
            });
    }
}

/// <summary>Names the category that is shown, and opens the window.</summary>
public sealed class FilterButton : TextButton
{
    public required Node transIconArrow,
        goIconFilterOn;

    public void Init(FilterWindow window) =>
        SetButtonListener(() =>
        {
            // A tap while the window is open must not fill it a second time.
            if (!window.Node.Active)
                StartRoutine(Open(window));
        });

    IEnumerator Open(FilterWindow window)
    {
        SetWindowOpen(true);
        yield return window.Open();
        SetWindowOpen(false);
    }

    public void SetFilterOn(bool flag) => goIconFilterOn.Active = flag;

    void SetWindowOpen(bool open) => transIconArrow.Scale = new(open ? -1 : 1, 1);
}
