namespace Engine;

/// <summary>A message that the system shows while the game is closed.</summary>
public sealed record Notification(int Id, string Title, string Text, TimeSpan After)
{
    /// <summary>Names its look and sound, see <see cref="Platform.LookOf"/>.</summary>
    public string Profile { get; init; } = "";

    /// <summary>Zero shows it once.</summary>
    public TimeSpan Every { get; init; }
    public int Badge { get; init; }
}

/// <summary>By what one knows a notification before reading it.</summary>
public sealed record NotificationLook
{
    /// <summary>Takes the place of the program's own picture in the task bar.</summary>
    public Texture? Picture { get; init; }

    /// <summary>Played one after the other, each at its volume.</summary>
    public IReadOnlyList<(AudioClip Clip, float Volume)> Sounds { get; init; } = [];
}

/// <summary>Local notifications and messages from the server.</summary>
public interface INotifications
{
    bool IsReady { get; }
    int Badge { get; set; }

    /// <summary>Names this installation to the sender of messages.</summary>
    string Token { get; }

    /// <summary>Told of the id of a notification that was clicked.</summary>
    Listeners<int> Clicked { get; }

    /// <summary>Told of the id of a message from the server that brought the player here.</summary>
    Listeners<int> Opened { get; }
    IReadOnlyCollection<Notification> Scheduled { get; }

    /// <summary>The newest whose time has come since the last call; null if there is none.</summary>
    Notification? TakeDue();
    void Schedule(Notification notification);
    void Cancel(int id);
    void CancelAll();
    void Subscribe(string topic);
    void Unsubscribe(string topic);

    /// <summary>Says something of the player by which the sender of messages can choose.</summary>
    void SetSegment(string name, string value);
}

/// <summary>Keeps the schedule while the game runs; its minimised window shows what is due.</summary>
sealed class WindowNotifications : INotifications
{
    readonly SortedDictionary<int, Notification> scheduled = [];
    readonly Dictionary<int, DateTimeOffset> times = [];

    public bool IsReady => true;
    public int Badge { get; set; }
    public string Token => "desktop";
    public Listeners<int> Clicked { get; } = new();
    public Listeners<int> Opened { get; } = new();
    public IReadOnlyCollection<Notification> Scheduled => scheduled.Values;

    public void Schedule(Notification n)
    {
        scheduled[n.Id] = n;
        times[n.Id] = Platform.Time.GetUtcNow() + n.After;
        Platform.Reports.Line($"notification {n.Id} in {n.After}: {n.Title} | {n.Text}");
    }

    public Notification? TakeDue()
    {
        var now = Platform.Time.GetUtcNow();
        Notification? newest = null;
        foreach (var (id, time) in times.Where(entry => entry.Value <= now).OrderBy(entry => entry.Value).ToArray())
        {
            newest = scheduled[id];
            if (newest.Every > TimeSpan.Zero)
                times[id] = time + newest.Every;
            else
                Cancel(id);
        }
        return newest;
    }

    public void Cancel(int id)
    {
        scheduled.Remove(id);
        times.Remove(id);
    }

    public void CancelAll()
    {
        scheduled.Clear();
        times.Clear();
    }

    public void Subscribe(string topic) => Platform.Reports.Line($"topic {topic} on");

    public void Unsubscribe(string topic) => Platform.Reports.Line($"topic {topic} off");

    public void SetSegment(string name, string value) => Platform.Reports.Line($"segment {name} {value}");
}
