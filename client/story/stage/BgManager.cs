namespace KITRA.Adv;

using System.Numerics;

/// <summary>The place behind the people. The back view shows only while a shake moves the front one, or the next place fades in.</summary>
public sealed class BgManager : BehaviourBase
{
    public enum Order
    {
        Back,
        Front,
    }

    public Bg.View?[] views = [];

    readonly Dictionary<Order, (Node Parent, int Index)> parents = [];
    string prevBgId = "";
    SwitchCover? curtain;

    /// <summary>Until the first place is there, the player looks at the closed curtain instead of an empty stage.</summary>
    public void CloseCurtain(Node? template)
    {
        curtain = SwitchCover.Create(template, Node);
        curtain?.StartClosed();
    }

    /// <summary>A background that fails to load leaves the present picture on the screen.</summary>
    public IEnumerator Load(AssetLoader? loader, string bgId, float fadeTime)
    {
        if (loader == null)
            yield break;
        var whole = loader.LoadBg(bgId);
        yield return whole;
        if (whole.GetAsset<Texture>() is { } texture)
        {
            var planes = new[] { loader.LoadBgPlane(bgId, "far"), loader.LoadBgPlane(bgId, "near") };
            foreach (var plane in planes)
                if (plane != null)
                    yield return plane;
            if (planes[0]?.GetAsset<Sprite>() is { } far && planes[1]?.GetAsset<Sprite>() is { } near)
            {
                texture.Release();
                yield return Show(far.Texture, near, fadeTime);
            }
            else
                yield return Show(texture, null, fadeTime);
        }
        if (prevBgId != "" && prevBgId != bgId)
            loader.UnloadBg(prevBgId);
        prevBgId = bgId;
    }

    IEnumerator Show(Texture texture, Sprite? near, float fadeTime)
    {
        if (ViewOf(Order.Front) is not { } front)
            yield break;
        var back = ViewOf(Order.Back);
        var old = front.image.Texture == texture ? null : front.image.Texture;
        var oldNear = front.near.Sprite;
        if (old != null)
            back?.Init(old, 1, oldNear);
        SetActive(back, old != null);
        SetActive(front, true);
        front.Init(texture, 0, near);
        // The lights go up while it opens, and the story goes on.
        curtain?.StartRoutine(curtain.Open());
        curtain = null;
        yield return front.Fade(1, fadeTime);
        SetActive(back, false);
        back?.Init(texture, 1, near);
        if (old == null)
            yield break;
        // Given back one by one: a sweep of all unused assets would stall the story.
        old.Release();
        oldNear?.Texture.Release();
    }

    Bg.View? ViewOf(Order order) => views.ElementAtOrDefault((int)order);

    public Node? GetTransform(Order order) => ViewOf(order)?.Node;

    public Vector3 GetPosition(Order order) => GetTransform(order)?.LocalPosition ?? Vector3.Zero;

    public void ChangeParent(Order order, Node parent, bool bWorldStays)
    {
        if (GetTransform(order) is not { Parent: { } old } view)
            return;
        parents[order] = (old, view.SiblingIndex);
        view.SetParent(parent, bWorldStays);
    }

    /// <summary>Puts a view back where it was in the tree; it keeps its place in the world.</summary>
    public void RevertParent(Order order)
    {
        if (GetTransform(order) is not { } view || !parents.Remove(order, out var old))
            return;
        view.SetParent(old.Parent, true);
        view.SiblingIndex = old.Index;
    }
}
