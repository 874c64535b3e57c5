namespace KITRA.Common;

using System.Numerics;
using KITRA.Common.Header;
using KITRA.Network.Response;
using VemraUtil.Scene;

/// <summary>
/// Rewards fly from the tiles that showed them to their counter, which then counts. What has no counter on the screen
/// rises from its tile and fades. Send them off once the server has given them.
/// </summary>
public sealed class RewardFlight : BehaviourSingleton<RewardFlight>
{
    const int MostPieces = 6,
        PieceWidth = 90;
    const float StepSeconds = .06f,
        GainSeconds = 1,
        FadeSeconds = .2f;

    /// <summary>Where a gain is written, seen from its counter's icon: between the counters and what stands below them.</summary>
    static readonly Vector2 gainPlace = new(32, -39);

    public FlyingReward? piece;
    public Text? gainText;
    public FlightLevel? level;

    readonly List<FlyingReward> pieces = [];
    readonly List<Text> gains = [];

    /// <summary>Without a camera of the present screen it would lie over all that comes in front of that.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        var canvas = Node.Get<Canvas>();
        SceneManager.RegisterCanvas(canvas, true);
        canvas.SetCanvasCamera();
    }

    /// <summary>Whether the screen shows how many of it the player has.</summary>
    public static bool HasCounter(int itemId) => CounterOf(itemId) != null;

    static FollowingCounter? CounterOf(int itemId) =>
        ResponseCache.GetMasterItem(itemId) is { } item ? FollowingCounter.Shown((ItemType)item.item_type) : null;

    /// <summary>Several tiles that show the same item share one flight.</summary>
    public static void Send(int itemId, int count, params IReadOnlyList<Node> tiles)
    {
        var gain = $"+{count:#,0}";
        if (CounterOf(itemId) is not { imageIcon: Picture icon } counter)
        {
            Instance.Rise(gain, tiles, itemId);
            return;
        }
        counter.Await();
        Instance.Fly(count, tiles, icon.Sprite, icon.Node, () =>
            counter.Hit(Instance.ShowGain(gain, icon.Node, SoundOf(itemId)))
        );
    }

    static SeId SoundOf(int itemId) =>
        (ItemType?)ResponseCache.GetMasterItem(itemId)?.item_type switch
        {
            ItemType.RurerEdev => SeId.GemsArrive,
            ItemType.Virtual => SeId.TokensArrive,
            ItemType.Ap => SeId.ApArrives,
            _ => SeId.BattleResultReward,
        };

    /// <summary>Sends experience to the player's level, which shows itself for that beside the counters.</summary>
    public static void SendExp(int exp, User.List? before, User.List? after, params IReadOnlyList<Node> tiles)
    {
        const int pieces = 3;
        var gain = LocalizeManager.Format("MISSION_RECEIVE_EXP", exp);
        var badge = Instance.level!;
        if (badge.Appear(before))
            Instance.Fly(pieces, tiles, null, badge.seal, () =>
            {
                Instance.ShowGain(gain, badge.seal);
                badge.Fill(before, after);
            });
        else
            Instance.Rise(gain, tiles);
    }

    /// <summary>For a screen's own counter, such as an event's points: flies its picture there from any place.</summary>
    public static void Send(int count, Node from, RawPicture icon, Action onHit) =>
        Instance.Fly(count, [from], null, icon.Node, onHit);

    /// <summary>For something that is not counted, such as a costume.</summary>
    public static void Send(Node tile) => Instance.Rise("", [tile]);

    /// <summary>Waits until all has arrived and been counted, for what comes over the screen next.</summary>
    public static IEnumerator Finish()
    {
        if (!IsExistInstance)
            yield break;
        var (pieces, gains) = (Instance.pieces, Instance.gains);
        yield return Wait.While(() => pieces.Exists(one => one.Exists()) || FollowingCounter.IsAnyCounting);
        gains.ForEach(gain => Tween.Fade(gain.Node, 0, FadeSeconds).OnFinished(gain.Node.Destroy));
        Instance.level!.Leave();
    }

    void Rise(string gain, IReadOnlyList<Node> tiles, int itemId = 0)
    {
        if (tiles.Count == 0)
            return;
        var start = LineUp(PlaceOf(tiles[0]));
        var before = pieces.Count(one => one.Exists() && one.IsRising);
        var made = MakePiece(tiles[0], null);
        made.Rise(start, gain, tiles[0], before);
        // The tile may show something else: of many that are claimed together, some are out of sight.
        if (ResponseCache.GetMasterItem(itemId) is { item_type: not (int)ItemType.CardFragment } item)
            made.ShowItem(item.ItemIconPath);
    }

    /// <summary>
    /// Several whose tiles are scrolled out of view begin at the same edge. They line up to both sides of it, as far as
    /// the screen reaches.
    /// </summary>
    Vector2 LineUp(Vector2 wanted)
    {
        var reach = Node.Width / 2 - PieceWidth;
        for (var steps = 0; steps * PieceWidth < Node.Width; steps++)
            foreach (var x in (ReadOnlySpan<float>)[wanted.X + steps * PieceWidth, wanted.X - steps * PieceWidth])
                if (MathF.Abs(x) <= reach && !pieces.Exists(one => one.Exists() && IsTooClose(one.Start, wanted with { X = x })))
                    return wanted with { X = x };
        return wanted;
    }

    static bool IsTooClose(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < PieceWidth - 1;

    void Fly(int count, IReadOnlyList<Node> tiles, Sprite? drawing, Node target, Action onHit)
    {
        if (tiles.Count == 0)
        {
            onHit();
            return;
        }
        var end = PlaceOf(target);
        for (var i = 0; i < Math.Clamp(count, 1, MostPieces); i++)
        {
            var tile = tiles[i % tiles.Count];
            MakePiece(drawing == null && target.Get<RawPicture>() != null ? target : tile, drawing)
                .Fly(PlaceOf(tile), end, i * StepSeconds, i == 0 ? onHit : null);
        }
    }

    FlyingReward MakePiece(Node tile, Sprite? drawing)
    {
        var made = Instantiate(piece, Node)!;
        made.Show(tile, drawing);
        pieces.RemoveAll(one => !one.Exists());
        pieces.Add(made);
        return made;
    }

    /// <summary>The text stays for a moment.</summary>
    Text? ShowGain(string text, Node counter, SeId sound = SeId.BattleResultReward)
    {
        SePlayer.PlaySE(sound, false);
        if (!counter.Exists() || Instantiate(gainText, Node) is not { } label)
            return null;
        label.Value = text;
        var place = PlaceOf(counter) + gainPlace;
        label.Node.AnchoredPosition = place;
        label.Node.Active = true;
        gains.RemoveAll(one => !one.Exists());
        // Two claims may follow one another within a second.
        gains.FindAll(one => IsTooClose(one.Node.AnchoredPosition, place)).ForEach(one => one.Node.Destroy());
        gains.Add(label);
        Tween.Fade(label.Node, 0, FadeSeconds, delay: GainSeconds).OnFinished(label.Node.Destroy);
        return label;
    }

    /// <summary>Its middle; for a tile that is scrolled out of view, the edge of the list that it lies behind.</summary>
    Vector2 PlaceOf(Node tile)
    {
        var place = tile.ToWorld(tile.Rect.Centre);
        for (var node = tile.Parent; node != null; node = node.Parent)
            if (node.Get<ScrollView>()?.Viewport is { } window)
            {
                var rect = window.Rect;
                place = window.ToWorld(Vector2.Clamp(window.ToLocal(place), rect.Corner, rect.Corner + rect.Size));
            }
        return Node.ToLocal(place);
    }
}
