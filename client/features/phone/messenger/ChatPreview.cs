namespace KITRA.Data;

using System.Globalization;
using KITRA.Common;
using KITRA.Network.Response;
using Message = KITRA.Adv.Message;

/// <summary>What the list of rooms shows of a chat.</summary>
static class ChatPreview
{
    // Marks of what is sent without words, in the order in which they count.
    static readonly (string Mark, string Text)[] sent =
    [
        ("SNS_IMAGE", "CHAT_TOP_SEND_IMAGE"),
        ("SNS_MOVIE", "CHAT_TOP_SEND_MOVIE"),
        ("SNS_STAMP", "CHAT_TOP_SEND_STAMP"),
    ];

    extension(MasterChat.List row)
    {
        /// <summary>Who writes the first message; null if the chat begins without words.</summary>
        public string? FirstWriter =>
            int.TryParse(row.default_message.Split(' ')[0], CultureInfo.InvariantCulture, out var charaNo)
                ? ResponseCache.GetMasterCharacterFromNo(charaNo)?.title
                : null;

        /// <summary>The line under a room's name: the first or last of the chat.</summary>
        public string GetDefaultMessage(bool bLast, bool bSkip) =>
            MasterChat.List.GetChatMessage(bSkip ? row.last_message : row.default_message, bLast);
    }

    extension(MasterChat.List)
    {
        /// <summary>A message is a speaker's number, a blank and the text in all languages.</summary>
        public static string GetChatMessage(string message, bool bLast)
        {
            foreach (var (mark, text) in sent)
                if (message.Contains(mark, StringComparison.Ordinal))
                    return LocalizeManager.Get(text);
            if (
                message.Split(' ', 2) is not [var speaker, { Length: > 0 } body]
                || !int.TryParse(speaker, CultureInfo.InvariantCulture, out var charaNo)
            )
                return "";
            body = MessageUtility.ReplaceSpace(MessageUtility.SplitByLanguage(body));
            var pages = Message.SplitMessage(Message.ReplaceName(Message.ReplaceCallName(charaNo, body)));
            return pages.Length == 0 ? "" : pages[bLast ? ^1 : 0].Replace("\\n", "\n");
        }
    }
}
