namespace KITRA.Common;

using System.Text;
using UI;

public static partial class MessageUtility
{
    /// <summary>A text as it is laid out, and the way back to its pictures and shaking passages.</summary>
    sealed record Marked(string Shown, List<ImageData> Images, List<ShakeData> Shakes)
    {
        public static Marked Read(string text)
        {
            var images = new List<ImageData>();
            var shakes = new List<ShakeData>();
            return new(EmojiText.ParseText(text, images, shakes), images, shakes);
        }

        /// <summary>Its first characters; a passage that is cut ends there.</summary>
        public Marked Start(int length) =>
            new(
                Shown[..length],
                Images.FindAll(image => image.textIndex < length),
                [
                    .. Shakes
                        .Where(s => s.startTextIndex < length)
                        .Select(s => new ShakeData
                        {
                            startTextIndex = s.startTextIndex,
                            endTextIndex = Math.Min(s.endTextIndex, length),
                        }),
                ]
            );

        public string Full => Restore([]);

        /// <summary>With all its tags again; line starts move along.</summary>
        public string Restore(List<int> lineStarts)
        {
            if (Images.Count == 0 && Shakes.Count == 0)
                return Shown;
            var full = new StringBuilder();
            var image = 0;
            var shake = 0;
            var isOpen = false;
            for (var at = 0; at <= Shown.Length; at++)
            {
                // One passage may end where the next begins.
                while (shake < Shakes.Count && (isOpen ? Shakes[shake].endTextIndex : Shakes[shake].startTextIndex) == at)
                {
                    Add(isOpen ? "</shake>" : "<shake>", 0);
                    if (isOpen)
                        shake++;
                    isOpen = !isOpen;
                }
                if (at == Shown.Length)
                    break;
                if (image < Images.Count && Images[image].textIndex == at)
                    Add(Images[image++].originalText, 1);
                else
                    full.Append(Shown[at]);
            }
            return full.ToString();

            void Add(string tag, int replaced)
            {
                for (var i = 0; i < lineStarts.Count; i++)
                    if (lineStarts[i] > full.Length)
                        lineStarts[i] += tag.Length - replaced;
                full.Append(tag);
            }
        }
    }
}
