/*
 * Lays the videos of the chosen category out in two columns and lets lazyScrollController ask for
 * rows only as they come into view. InitItems is the one way to build the list: it clears the old
 * rows, places the cells, sets the scroll position and shows the rows that entered. Prepare, a new
 * category, a changed width and the player's closing all lead there. Rows come from the pool and
 * go back to it through RemoveItem, which ends their preview first.
 */
namespace KITRA.SceneZuderIrir;

using System.Numerics;
using global::UI;
using KITRA.Common;
using KITRA.Common.Header;
using KITRA.SceneHome.App;
using VemraUtil;
using MovieData = KITRA.Data.MovieDataManager.MovieData;

/// <summary>The list of videos in two columns, with its header and its filter.</summary>
public sealed partial class ZuderIrirViewController : UIBase
{
    const int Columns = 2;
    const float Spacing = 24,
        SidePadding = 48,
        TopPadding = 8,
        CellAspect = .432f;

    public required MovieBar movieBarPrefab;
    public required Text textNone;
    public required ScrollView scrollRect;
    public required KITRA.Modal.Button buttonScrollTop;
    public required FilterWindow filterWindow;
    public required FilterButton buttonFilter;
    public required TitleBase titleBase;
    public required HeaderCommon headerCommon;

    int currentCategoryId = MovieDataManager.CategoryId_All;
    SceneZuderIrir sceneZuderIrir = null!;
    LazyScrollController lazyScrollController = null!;
    ObjectPool<MovieBar> pool = null!;

    /// <summary>The width that the rows were laid out for; 0 while there are none.</summary>
    float builtWidth;

    protected override void OnCreate()
    {
        lazyScrollController = new(scrollRect, 0, Spacing, true);
        pool = new(movieBarPrefab.Node);
    }

    protected override void OnDestroy()
    {
        lazyScrollController.Dispose();
        base.OnDestroy();
    }

    protected override void OnFrame()
    {
        // A cleared list has width 0, so it isn't rebuilt here while the player hides it.
        if (builtWidth > 0 && builtWidth != scrollRect.Node.Width)
            InitItems(scrollRect.VerticalPosition);
        buttonScrollTop.Node.Active = scrollRect.Content!.AnchoredPosition.Y > 1;
    }

    public void Prepare(SceneZuderIrir scene)
    {
        // Must be read before the scene is stored. The first time, the list starts at the top or
        // at the wanted video; later it keeps its position.
        var isReturn = sceneZuderIrir != null;
        sceneZuderIrir = scene;
        // While the player is open the list stays cleared, and ShowList builds it on closing.
        if (!zuderIrirPlayer.Node.Active)
            InitItems(isReturn ? scrollRect.VerticalPosition : 1, isReturn ? 0 : scene.InitMovieId);
        titleBase.SetTitle(LocalizeManager.Get(scene.LocalizeLabel));
        titleBase.SetBackAppMode(AppSceneManager.PrevSceneNameToLocalized(scene.SceneID), scene.SetReturnPrevApp, true);
        headerCommon.SetHomeButton(scene.SetReturnHome, true, false);
        headerCommon.SetCurrencyVisible(CurrencyType.Billing, true);
        filterWindow.OnSelectCategory = OnSelectCategory;
        filterWindow.Init(currentCategoryId);
        buttonFilter.Init(filterWindow);
        buttonScrollTop.SetButtonListener(() => StartRoutine(ResetScrollPos()), false);
        SetFilterText();
    }

    /// <summary>History is by date. Else picks and new ones come first, then those begun, and those watched last.</summary>
    public static List<MovieData> GetFilteredMovies(int categoryId)
    {
        // Videos with no master data or out of their period drop out here, which the later uses of
        // Master rely on.
        var movies = MovieDataManager.AllMovies.Where(movie => movie.Master is { IsInPeriod: true });
        if (categoryId == MovieDataManager.CategoryId_History)
            return
            [
                .. movies
                    .Where(movie => movie.Data!.update_datetime != "")
                    .OrderByDescending(movie => movie.Data!.UpdateDatetime),
            ];
        // Sorting in LINQ is stable and a lookup keeps the order of its source, so sort_no still
        // decides between videos that are equal in the marks below. A missing group is simply
        // empty.
        var byWatched = movies
            .Where(movie => categoryId == MovieDataManager.CategoryId_All || movie.Data!.category_id == categoryId)
            .OrderBy(movie => movie.Data!.sort_no)
            .ToLookup(movie => movie.Data!.Status == MovieStatus.Played);
        var waiting = byWatched[false]
            .OrderByDescending(movie => movie.Master!.IsRecommended)
            .ThenByDescending(movie => movie.Master!.IsNew)
            .ThenByDescending(movie => movie.Data!.Status == MovieStatus.Playing);
        return [.. waiting, .. byWatched[true]];
    }

    void InitItems(float initNormalizePosition, int firstMovieId = 0)
    {
        DestroyAllItems();
        // Set after DestroyAllItems, which resets it to 0.
        builtWidth = scrollRect.Node.Width;
        // For a width of 1080 a cell is (1080 - 96 - 24) / 2 = 480 wide and, rounded, 207 high.
        var width = (builtWidth - 2 * SidePadding - Spacing) / Columns;
        var cell = new Vector2(width, MathF.Round(width * CellAspect));
        var movies = GetFilteredMovies(currentCategoryId);
        // In that layout index 3 is in column 1 of row 1: x is 48 + 504 = 552 and y is -8 - 231 =
        // -239.
        List<LazyScrollItem?> items =
        [
            .. movies.Select(
                (movie, index) =>
                    new LazyScrollItem
                    {
                        pos = new(
                            SidePadding + index % Columns * (cell.X + Spacing),
                            -TopPadding - index / Columns * (cell.Y + Spacing),
                            0
                        ),
                        size = cell,
                        onEnter = place => AddItem(movie, place, cell, index == 0),
                        onExit = row => RemoveItem((MovieBar)row!),
                    }
            ),
        ];
        lazyScrollController.SetItem(items);
        scrollRect.StopMovement();
        // Adding Columns - 1 rounds the rows up: 5 videos take 3 rows, so the height is 8 + 3 *
        // 231 = 701.
        scrollRect.Content!.Height = TopPadding + (movies.Count + Columns - 1) / Columns * (cell.Y + Spacing);
        textNone.Node.Active = movies.Count == 0;

        var wanted = movies.FindIndex(movie => movie.Data!.movie_id == firstMovieId);
        // How far the content can move; zero or less means that everything fits, and the division
        // below is skipped. Position 1 is the top: with a way of 462, a video in the second row
        // gives 1 - 231 / 462 = .5.
        var way = scrollRect.Content.Height - scrollRect.Viewport.Height;
        scrollRect.VerticalPosition = Math.Clamp(
            wanted >= 0 && way > 0 ? 1 + (items[wanted]!.pos.Y + TopPadding) / way : initNormalizePosition,
            0,
            1
        );
        // Comes after the position is set, so that the rows seen there exist before their entrance
        // is played.
        lazyScrollController.OnScrollValueChanged(default);
        foreach (var (index, row) in pool.All.Where(row => row.Node.Active).Index())
            ListEntrance.Show(row.Node, index);
    }

    MovieBar AddItem(MovieData movieData, Vector3 place, Vector2 size, bool bFirst)
    {
        var row = pool.Get(scrollRect.Content)!;
        row.Node.Name = movieData.Master!.movie_code;
        row.Node.AnchoredPosition = new(place.X, place.Y);
        row.Node.Size = size;
        // Set at each use, because a row from the pool may still hold the handler of its former
        // video. The player is told which row to grow from before the tap is handled.
        row.OnSelect = movie =>
        {
            zuderIrirPlayer.GrowFrom(row.Node);
            OnSelect(movie);
        };
        row.Init(movieData, bFirst);
        return row;
    }

    void RemoveItem(MovieBar row)
    {
        // The preview has to stop before the pool can hand the row to another video.
        row.ReturnPoolProc();
        pool.Return(row);
    }

    /// <summary>Also ends the preview.</summary>
    public void DestroyAllItems()
    {
        lazyScrollController.SetItem([]);
        pool.Clear();
        builtWidth = 0;
    }

    void OnSelectCategory(int categoryId)
    {
        // Choosing the same category again leaves the list and its scroll position alone.
        if (categoryId == currentCategoryId)
            return;
        currentCategoryId = categoryId;
        SetFilterText();
        InitItems(1);
    }

    void SetFilterText()
    {
        buttonFilter.SetText(MovieDataManager.GetCategory(currentCategoryId)?.title ?? "");
        buttonFilter.SetFilterOn(currentCategoryId != MovieDataManager.CategoryId_All);
    }

    IEnumerator ResetScrollPos()
    {
        scrollRect.StopMovement();
        // Taps are held off until the list has arrived at the top, so that none hits a moving row.
        using (new Hold(Off.Taps))
            yield return scrollRect.MoveVertical(1);
    }
}
