/*
 * Feeds the engine templates, sprites, fonts, clips and sounds that are missing or damaged, and
 * checks what is logged and shown. Each case writes a package and a one-element template into a
 * temporary folder, opens both, makes the template under a canvas and draws six frames. Exactly
 * one line may be logged, and it must name the culprit and the file.
 */
namespace Tests.EngineTests;

using Engine;
using Shouldly;
using SkiaSharp;
using Xunit;

/// <summary>Broken or missing content gives a line that says where, and something to see; never a crash.</summary>
public sealed class BadContentTests : IDisposable
{
    readonly Stage stage = new();
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly List<string> log = [];

    public BadContentTests()
    {
        Log.Sink = (_, line) => log.Add(line);
        Fonts.Language = "en";
    }

    public void Dispose()
    {
        stage.Dispose();
        // The mounted package lies in the folder, so the assets are reset before the folder is
        // deleted.
        Assets.Reset();
        Directory.Delete(folder, true);
    }

    [Theory]
    [InlineData("""<picture sprite="nowhere" size="200 200"/>""", "Bad.xml(2,", "nowhere", true)]
    [InlineData("""<picture sprite="torn" size="200 200"/>""", "a.pack", "torn", true)]
    [InlineData("""<picture sprite="outside" size="200 200"/>""", "a.pack", "outside", true)]
    [InlineData("""<nothing size="200 200"/>""", "Bad.xml(2,", "nothing", true)]
    [InlineData("""<text text="MMMMM" font="nofont" font-size="200"/>""", "Bad.xml(2,", "nofont", false)]
    [InlineData(
        """<node><ClipPlayer auto="In"><clip name="In"><track set="turn" keys="0 what, 1 2"/></clip></ClipPlayer></node>""",
        "Bad.xml(2,",
        "0 what",
        false
    )]
    [InlineData(
        """<node><ClipPlayer auto="In"><clip name="In"><track node="Gone" set="turn" keys="0 1"/></clip></ClipPlayer></node>""",
        "Bad.xml(2,",
        "Gone",
        false
    )]
    [InlineData("""<node><SoundPlayer clip="noise"/></node>""", "Bad.xml(2,", "noise", false)]
    public void Is_told_and_seen(string element, string file, string what, bool loud)
    {
        WritePackage();
        File.WriteAllText(Path.Combine(folder, "Bad.xml"), $"<template path=\"Bad\"><node>\n{element}</node></template>");
        Templates.Open(folder);
        var canvas = stage.AddCanvas(stage.AddCamera()).Node;
        Templates.Make("Bad", canvas).ShouldNotBeNull();
        var pixel = stage.Draw();
        // Further frames, so that a message that comes late or repeats would show up in the count.
        for (var i = 0; i < 5; i++)
            pixel = stage.Draw();
        log.ShouldHaveSingleItem().ShouldContain(what);
        log[0].ShouldContain(file);
        // Stack trace lines contain " at ", so this keeps the message to a plain sentence.
        log[0].ShouldNotContain(" at ");
        if (loud)
            pixel(5, 5).ShouldNotBe(SKColors.Black);
    }

    void WritePackage()
    {
        var writer = new PackageWriter();
        // Three bytes cannot fill 40 by 40 pixels, so the texture breaks when it is read.
        writer.AddTexture("torn", 40, 40, [1, 2, 3]);
        writer.AddSprite("torn", "torn", new(0, 0, 40, 40), new(40, 40), new(0, 0, 40, 40), default);
        // The sprite's area is 50 wide on a texture of 40, so it reaches over the edge.
        writer.AddSprite("outside", "torn", new(0, 0, 50, 40), new(40, 40), new(0, 0, 40, 40), default);
        writer.Add("noise", AssetKind.Sound, [1, 2, 3]);
        var path = Path.Combine(folder, "a.pack");
        writer.Save(path);
        Assets.Mount(Package.Open(path));
    }
}
