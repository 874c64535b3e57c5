namespace Tests.Screens;

using Engine;
using KITRA;
using KITRA.Debug;
using KITRA.Localize;
using KITRA.Network;
using KITRA.SceneHome.UI.NoticeWid;
using Shouldly;
using Xunit;

/// <summary>Whatever the window's shape, a player reads every text whole and reaches every control.</summary>
public sealed class LayoutTests
{
    const int Gallery = 100;

    [Theory]
    [InlineData((int)SceneId.SceneTitle), InlineData((int)SceneId.SceneHome), InlineData(Gallery)]
    public void Everything_lies_on_the_screen_within_reach(int scene)
    {
        using var stage = new Stage();
        foreach (var (width, height) in new[] { (1334, 750), (2400, 1080) })
        {
            Screen.Resize(width, height);
            Scenes.Load(scene);
            FrameLoop.Run(240);
            LayoutCheck.Problems().ShouldBeEmpty($"{width} x {height}");
            new Surface().Entries.ShouldContain(entry => entry.Graphic.Node.Get<Control>() != null);
        }
        stage.Faults.ShouldBeEmpty();
    }

    [Theory]
    [InlineData(LanguageId.English, "Quorrin"), InlineData(LanguageId.Japanese, "ウェンデル")]
    [InlineData(LanguageId.ChineseTraditional, "溫德爾"), InlineData(LanguageId.Korean, "타브린")]
    public void Every_notice_is_read_whole(LanguageId language, string caller)
    {
        using var stage = new Stage(language);
        var words = Templates
            .Make("Home/Shade")!
            .GetAll<NoticeContent>()
            .First(content => content.Node.Name == "Toast")
            .textNotice;
        void Check(string notice)
        {
            words.Value = notice;
            words.PreferredHeight.ShouldBeLessThanOrEqualTo(words.Node.Height, notice);
        }
        foreach (var key in LocalizeManager.GetKeys("^NOTICE_"))
            Check(LocalizeManager.Format(key, key == "NOTICE_PHONE_MISSED_CALLER" ? caller : 10, 0));
        var tables = Path.Combine(Pack.Source.FindRoot(), "content", "tables");
        var programme = new GameServer.Rules(tables, tables).Get<GameServer.ProgrammeRules>("home");
        foreach (var text in programme.announcements.Select(row => row.message).Append(programme.last_day))
            Check(text[Language.All.First(one => one.Id == language).Code]);
        words.Value = "<img id=moon>";
        words.Value.ShouldNotContain("<", customMessage: "a chat may begin with a picture");
    }
}
