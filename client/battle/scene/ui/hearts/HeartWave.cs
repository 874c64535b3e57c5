namespace KITRA.SceneBattle.UI;

using System.Numerics;
using KITRA.App;

/// <summary>Where the hearts of a wave appear, from the middle of the stage, and how they share its score.</summary>
public static class HeartWave
{
    /// <summary>The places that one to four hearts choose from.</summary>
    static readonly Vector2[] randPa = Points(-60, 90, 62, 76, -66, -22, 58, -36, -58, -134, 64, -148);

    /// <summary>Full waves, each in the order in which one sweep collects it, and none on a dancer's head.</summary>
    static readonly Vector2[][] layouts =
    [
        Points(0, 35, 68, 91, 104, 0, 68, -96, 0, -180, -68, -96, -104, 0, -68, 91),
        Ring(6, 104, 120),
        Ring(8, 124, 150),
        Points(0, 130, 0, 45, 0, -40, 0, -125, 0, -210),
        Points(-60, 120, 50, 60, -60, 0, 50, -60, -60, -120, 50, -180),
        Points(60, 120, -50, 60, 60, 0, -50, -60, 60, -120, -50, -180),
        Points(-100, 120, -50, 45, 0, -30, 62, -105, 124, -180),
        Points(100, 120, 50, 45, 0, -30, -62, -105, -124, -180),
        Points(-104, 95, -92, -5, -55, -100, 0, -190, 55, -100, 92, -5, 104, 95),
        Points(-170, -90, -125, 10, -50, 85, 50, 85, 125, 10, 170, -90),
        Points(-100, 80, 100, 80, 0, -25, -100, -130, 100, -130),
        Points(-52, 90, 52, 90, 52, -20, 52, -130, -52, -130, -52, -20),
        Points(80, 110, -15, 115, -80, 45, 0, -30, 80, -105, 15, -180, -80, -170),
        Points(0, 110, 55, 15, 110, -85, 0, -85, -110, -85, -55, 15),
    ];

    public static Vector2[] Places(BattleHeartRootUI.patternType pattern)
    {
        if (pattern == BattleHeartRootUI.patternType.dense)
            return layouts[Luck.Range(0, layouts.Length)];
        var choices = randPa.ToList();
        var places = new Vector2[(int)pattern];
        for (var i = 0; i < places.Length; i++)
        {
            var chosen = Luck.Range(0, choices.Count);
            places[i] = choices[chosen];
            choices.RemoveAt(chosen);
        }
        return places;
    }

    /// <summary>Equal shares, a double one for the special heart (-1: none), and what is left over for the last.</summary>
    public static int[] Shares(int score, int count, int special)
    {
        var oneScore = score / (special >= 0 ? count + 1 : count);
        var shares = new int[count];
        for (var i = 0; i < count - 1; i++)
            shares[i] = i == special ? oneScore * 2 : oneScore;
        shares[^1] = score - shares.Sum();
        return shares;
    }

    static Vector2[] Points(params float[] xy) => [.. xy.Chunk(2).Select(point => new Vector2(point[0], point[1]))];

    static Vector2[] Ring(int count, float width, float height) =>
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => MathF.Tau * i / count)
                .Select(angle => new Vector2(width * MathF.Sin(angle), height * MathF.Cos(angle) - 30)),
        ];
}
