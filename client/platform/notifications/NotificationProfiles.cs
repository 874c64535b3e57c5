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
        var (sound, mood) = (sender == 0 ? profile : profile[..end]) switch
        {
            "ap_full" => ("se/common002", "happy"),
            "job_complete" => ("se/common004", "happy"),
            "incoming" => ("se/menu053", "neutral"),
            "chat" => ("se/menu057", "neutral"),
            _ => ("se/menu006", ""),
        };
        var settings = SaveData.Instance.userData;
        List<(AudioClip, float)> sounds = [];
        if (!settings.IsMuteSE && AudioClip.Find("sound/" + sound) is { } bell)
            sounds.Add((bell, settings.VolumeSE));
        var name = $"{sender}".ToLowerInvariant();
        if (sender != 0 && !settings.IsMuteVoice && AudioClip.Find($"sound/voice/{name}/{mood}_medium") is { } voice)
            sounds.Add((voice, settings.VolumeVoice));
        return new() { Picture = sender == 0 ? null : Assets.Texture("senders/" + name), Sounds = sounds };
    }
}
