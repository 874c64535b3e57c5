namespace Tests.Client.Assets;

using Engine;
using KITRA.Data;
using KITRA.Localize;
using KITRA.Network;
using Shouldly;
using Xunit;

public sealed class LanguageTests : ContentStage
{
    protected override void FillContent() =>
        AddBundle("localize/localize", x =>
            x.Add(
                "localize",
                Json.Write(
                    LocalizeData.FromTables(
                        [
                            "key\tja\ten\tzh\tko\nGO\t行く\tGo on\t走\t가자\nTICKETS\t{0} 枚\tticket {0} ticket\t{0}張\t\nONLY_JA\t夜\t\t\t\n",
                        ],
                        "singular\tplural\nday\tdays\nticket\ttickets\n"
                    )
                )
            )
        );

    static LanguageId Language
    {
        set => SaveData.Instance.userData.LanguageId = value;
    }

    [Fact]
    public void Texts_come_from_the_server_in_the_players_language()
    {
        var isBack = false;
        LocalizeManager.Load(() => isBack = true);
        (isBack, LocalizeManager.IsLoaded, LocalizeManager.Get("GO")).ShouldBe((true, false, ""));
        LoadLists();
        isBack = false;
        LocalizeManager.Load(() => isBack = true);
        for (var i = 0; i < 100 && !isBack; i++)
            FrameLoop.Run(1);
        AssetBundles.Manager.GetLoadedAssetbundle("localize/localize").ShouldBeNull();

        Language = LanguageId.English;
        new[] { -1, 0, 1, 2 }
            .Select(n => LocalizeManager.FormatPlural("TICKETS", n))
            .ShouldBe(["ticket -1 ticket", "ticket 0 tickets", "ticket 1 ticket", "ticket 2 tickets"]);
        (LocalizeManager.Get("ONLY_JA"), LocalizeManager.Get("NONE")).ShouldBe(("夜", ""));
        Language = LanguageId.Korean;
        LocalizeManager.FormatPlural("TICKETS", 2).ShouldBe("2 枚");
        Language = LanguageId.Japanese;
        LocalizeManager.FormatPlural("TICKETS", 2).ShouldBe("2\u00A0枚");
        LocalizeManager.GetKeys("T.*S$").ShouldBe(["TICKETS"]);
    }
}
