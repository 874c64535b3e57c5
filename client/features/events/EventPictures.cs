namespace KITRA.SceneQuest.UI.Event;

using KITRA.Common;
using KITRA.Network.Response;
using VemraUtil;
using EventData = KITRA.Data.EventDataManager.EventData;

/// <summary>Loads an event's banners and the icon of its points.</summary>
public static class EventPictures
{
    public static void Background(MasterEvent.List master, RawPicture view, bool isRerun = false) =>
        Banner(master, view, master.EventBanner_BG_Path, isRerun ? master.EventBanner_BG_Reproduce_Path : null);

    public static void People(MasterEvent.List master, RawPicture view, bool isRerun = false) =>
        Banner(master, view, master.EventBanner_Main_Path, isRerun ? master.EventBanner_Main_Reproduce_Path : null);

    /// <summary>One of the people alone; a poster with fewer people leaves the view empty.</summary>
    public static void Person(MasterEvent.List master, int place, RawPicture view)
    {
        var name = $"EventTop_Person{place}_{master.code}";
        if (GeneralImageManager.IsListed($"EventBanner/{master.code}/{name}"))
            Banner(master, view, name);
    }

    public static void Logo(MasterEvent.List master, RawPicture view) => Banner(master, view, master.EventBanner_Logo_Path);

    /// <summary>Loads the preferred banner if the content server has one, else the usual one.</summary>
    public static void Banner(MasterEvent.List master, RawPicture view, string name, string? preferred = null)
    {
        var folder = $"EventBanner/{master.code}/";
        var path = folder + (preferred != null && GeneralImageManager.IsListed(folder + preferred) ? preferred : name);
        PictureRequest.Load(path, view, tag: LoadTagGenerator.GenerateTagByHome());
    }

    public static void PointIcon(EventData data, params IEnumerable<RawPicture> views)
    {
        if (ResponseCache.GetMasterItem(data.HantItemId) is not { } item)
            return;
        foreach (var view in views)
            PictureRequest.Load(item.ItemIconPath, view);
    }
}

/// <summary>An event's place with its people in front, cropped to any size.</summary>
public sealed class EventPoster : UIBase
{
    public required RawPicture place;
    public required RawPicture people;

    public void Show(MasterEvent.List master)
    {
        EventPictures.Background(master, place);
        EventPictures.People(master, people);
    }
}
