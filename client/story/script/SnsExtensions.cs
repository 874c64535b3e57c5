namespace KITRA.Adv.Data;

using System.Globalization;

static class SnsExtensions
{
    /// <summary>The members that the script brings into the room, and whose bubbles sit on the right.</summary>
    public static void SetUsersFromScript(this Sns room, ScriptData? script)
    {
        static int? Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
        room.users.Clear();
        foreach (var row in script?.commands ?? [])
            if (row.commandName == "sns_add_user")
                room.SetUser(Number(row.Arg(0)) ?? 0, row.Arg(1), (SnsReadSpeedType)(Number(row.Arg(2)) ?? 0));
            else if (row.commandName == "sns_start")
                room.rightCharaId = Number(row.Arg(1)) ?? room.rightCharaId;
    }
}
