namespace KITRA.SceneCardStory.Header;

using KITRA.Common.Header;
using KITRA.SceneCardStory.Data;

/// <summary>The counter of story keys.</summary>
public sealed class Key : CurrencyBase
{
    int shown = -1;

    protected override void OnFrame()
    {
        var keys = CardStoryData.Keys;
        if (keys != shown)
            SetHaveNum(keys);
        shown = keys;
    }
}
