namespace KITRA.SceneCardStory.Data;

using KITRA.Util.Sequence;

/// <summary>Carries the player's place in the app across a story.</summary>
public static class ResumeData
{
    public static Data? data;

    /// <summary>The tab, how far the tab bar was scrolled, and what lay over the shelf.</summary>
    public sealed class Data
    {
        public int selectedTab;
        public SequenceData? sequenceData;
        public float scrollPos;
    }

    /// <summary>A step of the app with its option.</summary>
    public sealed record SequenceData(int seq, SequenceOptionBase? option);
}
