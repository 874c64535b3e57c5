namespace KITRA.SceneHome.UI;

using System.Numerics;
using KITRA.App;
using KITRA.SceneZevevida.UI;

/// <summary>
/// Lets the light of the room follow the hour: clear by day, warm in the evening, dim and blue at night. Motes float in it
/// unless the options turn screen effects off.
/// </summary>
public sealed class RoomLight : UIBase
{
    /// <summary>One colour every three hours, from midnight; the hours between blend.</summary>
    static readonly Vector3[] daylight =
    [
        new(.62f, .62f, .86f),
        new(.56f, .58f, .84f),
        new(.92f, .86f, .96f),
        new(1, 1, 1),
        new(1, 1, 1),
        new(1, .98f, .94f),
        new(1, .9f, .84f),
        new(.8f, .72f, .88f),
    ];

    public required BackGroundManager place;
    public required Graphic furniture;
    public required Node motes;

    long shownMinute = -1;

    protected override void OnFrame()
    {
        motes.Active = SaveData.Instance.userData.IsEffect;
        var minute = GameTimer.Now.Ticks / TimeSpan.TicksPerMinute;
        if (minute == shownMinute)
            return;
        shownMinute = minute;
        var step = (float)GameTimer.Now.ToLocalTime().TimeOfDay.TotalDays * daylight.Length;
        var light = Vector3.Lerp(daylight[(int)step % daylight.Length], daylight[((int)step + 1) % daylight.Length], step % 1);
        place.Light = new(light.X, light.Y, light.Z);
        // The desk stands near the lamp.
        var near = Vector3.Lerp(light, Vector3.One, .5f);
        furniture.Color = new(near.X, near.Y, near.Z);
    }
}
