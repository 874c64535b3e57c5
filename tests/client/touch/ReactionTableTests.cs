namespace Tests.Client;

using Engine;
using KITRA.SceneTouch;
using KITRA.SceneTouch.Character;
using KITRA.SceneTouch.ReAction;
using Shouldly;
using Tests.Screens;
using Xunit;
using static KITRA.SceneTouch.Loader.AllCSVLoad;

/// <summary>From the text of a visit's tables to the reaction that an action gets.</summary>
public sealed class ReactionTableTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    static void Load(Enum kind, params string[] lines)
    {
        Store(kind, string.Join("\r\n", lines.Select(line => line.Replace('|', '\t'))));
        ReActionDataManager.Initialize();
    }

    public ReactionTableTests()
    {
        Load(
            InCharaCSVType.WORDS_AND_MOTIONS,
            "ボイス1|ボイス2|セリフID|モーションセットID|セリフテキスト1_ja||セリフテキスト1_en|",
            "v||said|set|said||said|",
            "v||other_said|set|once more||once more|",
            "||silent|set||||"
        );
        Load(
            InSuggestionCSVType.INPUT,
            "header",
            "bad||shake|verybad|said",
            "Normal||SHAKE|normal|said",
            "NORMAL|head|tap|bad|silent",
            "NORMAL|face|tap||said",
            "GOOD||SHAKE|GOOD|said",
            "VERYGOOD||SHAKE|VERYGOOD|said"
        );
    }

    [Theory]
    [InlineData(-1, -20)]
    [InlineData(0, 10)]
    [InlineData(19, 10)]
    [InlineData(20, 20)]
    [InlineData(39, 20)]
    [InlineData(40, 40)]
    public void The_points_so_far_choose_the_table(int total, int points)
    {
        TouchSystem.Resume(total, 0);
        ReActionSystem.UpdateCharacterReactionTable_Input();
        ReActionSystem.GetRelationPoint(new(InputType.SHAKE)).ShouldBe(points);
    }

    [Theory]
    [InlineData(CharaPartType.HEAD, ReactionResult.BAD)] // its words are empty
    [InlineData(CharaPartType.FACE, ReactionResult.NONE)] // its result is empty
    public void A_row_keeps_its_own_result(CharaPartType part, ReactionResult result) =>
        ReActionSystem.GetReAction(new(InputType.TAP, part)).reActionResult.ShouldBe(result);

    [Fact]
    public void Whoever_has_said_it_finds_other_words_once()
    {
        string Say()
        {
            var answer = ReActionSystem.GetReAction(new(InputType.SHAKE));
            ReActionSystem.MarkSaid(answer);
            return answer.speech.words[0];
        }

        (Say(), Say(), Say()).ShouldBe(("said", "once more", "said"));
    }

    [Fact]
    public void A_special_item_is_found_by_its_code_whatever_its_type()
    {
        Load(InSuggestionCSVType.SPECIAL_ITEM, "header", "herring|GOOD|said|12|said");
        var reaction = ReActionSystem.GetReAction(new(InputType.USE_ITEM, itemType: 6, itemSpecialType: 1, itemCode: "herring"));
        (reaction.reActionResult, reaction.returnPresentID, reaction.returnPresentSpeech.HasWords).ShouldBe(
            (ReactionResult.GOOD, "12", true)
        );
    }

    [Fact]
    public void Malformed_rows_are_reported_and_the_others_are_kept()
    {
        var sink = Log.Sink;
        var warnings = 0;
        Log.Sink = (_, _) => warnings++;
        try
        {
            Load(
                InCharaCSVType.SUGGESTION_REQUIRE,
                "header",
                "1|maybe|||a",
                "2|TRUE",
                "",
                "3|TRUE|true|False|b",
                "3|false|||c",
                "4|false|true|true|d"
            );
            SuggestionDataManager.Initialize();
        }
        finally
        {
            Log.Sink = sink;
        }
        warnings.ShouldBe(3);
        SuggestionDataManager.SuggestionTable.Values.ShouldBe([new(true, true, false, "b"), new(false, false, false, "d")]);
    }
}
