namespace Tests.Client;

using Engine;
using KITRA.Shop;
using KITRA.Shop.Modal;
using KITRA.Util.Purchasing;
using Shouldly;
using Tests.Screens;
using Xunit;

/// <summary>The shop's arithmetic and its dialogs' rules, without a server.</summary>
public sealed class ShopRulesTests : IDisposable
{
    readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(70, 30, 100)]
    [InlineData(100, 33, 149)]
    [InlineData(60, 100, 60)]
    public void The_price_before_a_discount_is_rounded_down_and_never_divides_by_zero(int cost, int percentOff, int before)
    {
        Utility.GetCostByBestValue(cost, percentOff, out var origin);
        origin.ShouldBe(before);
    }

    [Theory]
    [InlineData("""{"Store":"GooglePlay","Payload":"{\"json\":\"data\",\"signature\":\"signed\"}"}""", "signed", false)]
    [InlineData("""{"Store":"AppleAppStore","Payload":"secret"}""", "", false)]
    [InlineData("""{"Payload":"secret"}""", "", true)]
    [InlineData("secret", "", true)]
    public void A_broken_receipt_is_reported_without_its_contents(string receipt, string signature, bool isReported)
    {
        PurchaseManager.GetSignature(receipt, out var read, out _);
        read.ShouldBe(signature);
        (stage.Faults.Count > 0).ShouldBe(isReported);
        stage.Faults.ShouldAllBe(line => !line.Contains("secret"));
    }

    [Theory]
    [InlineData(0, 60, 9999, 3, 3)]
    [InlineData(9990, 60, 9999, 3, 1)] // the last unit may pass the cap
    [InlineData(9999, 60, 9999, 3, 0)] // at the cap nothing can be bought
    public void The_quantity_stops_at_the_cap(int held, int rate, int cap, int wanted, int paid)
    {
        var dialog = Manager.Load<ModalCommonBuy>("Modal/Modal_Shop_Quantity")!;
        var answers = new List<int>();
        dialog.Init(rate, held, cap, answers.Add, null, null, 0);
        FrameLoop.Run(40);
        for (var count = 1; count < wanted; count++)
            Stage.Tap(dialog.plusButton!.Node);
        Stage.Tap(dialog.okButton!.Node);
        Stage.Tap(dialog.okButton.Node);
        answers.ShouldBe(paid == 0 ? [] : [paid]);
    }
}
