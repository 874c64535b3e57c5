namespace KITRA.Util.PushNofitication;

using System.Globalization;

/// <summary>
/// Whose notification it is and what it is about, one sees and hears without reading it: the sender's face, a sound for each kind,
/// then a word in the sender's voice.
/// </summary>
static class NotificationProfiles
{
    /// <param name="profile">The kind and the sender's number, as in "ap_full_006"; news have no sender.</param>
    public static NotificationLook Find(string profile)
    {
        var end = profile.LastIndexOf('_');
        var sender = int.TryParse(profile.AsSpan(end + 1), CultureInfo.InvariantCulture, out var number)
            ? (CharacterNo)number
            : 0;
        var (bell, mood) = (sender == 0 ? profile : profile[..end]) switch
        {
            "ap_full" => (SeId.ApArrives, "happy"),
            "job_complete" => (SeId.JobDone, "happy"),
            "incoming" => (SeId.PhoneCall, "neutral"),
            "chat" => (SeId.ChatMessage, "neutral"),
            _ => (SeId.Notice, ""),
        };
        var settings = SaveData.Instance.userData;
        List<(AudioClip, float)> sounds = [];
        if (!settings.IsMuteSE && AudioClip.Find("sound/se/" + SePlayer.SoundId(bell)) is { } sound)
            sounds.Add((sound, settings.VolumeSE));
        var name = $"{sender}".ToLowerInvariant();
        if (sender != 0 && !settings.IsMuteVoice && AudioClip.Find($"sound/voice/{name}/{mood}_medium") is { } voice)
            sounds.Add((voice, settings.VolumeVoice));
        return new() { Picture = sender == 0 ? null : Assets.Texture("senders/" + name), Sounds = sounds };
    }
}
