public static class ScrollRectExtension
{
    /// <summary>Glides to the top. Pass 1: it ends at no other position.</summary>
    public static IEnumerator MoveVertical(this ScrollView scrollRect, float value)
    {
        while (scrollRect.Exists() && scrollRect.VerticalBar is { Node.ActiveInTree: true })
        {
            var next = scrollRect.VerticalPosition + (value - scrollRect.VerticalPosition) * .4f;
            scrollRect.VerticalPosition = next > .999f ? 1 : next;
            if (next > .999f)
                yield break;
            yield return null;
        }
    }
}
