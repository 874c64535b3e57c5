namespace Engine;

/// <summary>One kind of pointer event: finds who handles it and calls them.</summary>
abstract class PointerStep
{
    public static readonly PointerStep Enter = new PointerStep<IPointerEnter>(static (x, e) => x.OnPointerEnter(e)),
        Exit = new PointerStep<IPointerExit>(static (x, e) => x.OnPointerExit(e)),
        Move = new PointerStep<IPointerMove>(static (x, e) => x.OnPointerMove(e)),
        Down = new PointerStep<IPointerDown>(static (x, e) => x.OnPointerDown(e)),
        Up = new PointerStep<IPointerUp>(static (x, e) => x.OnPointerUp(e)),
        Click = new PointerStep<IPointerClick>(static (x, e) => x.OnPointerClick(e)),
        PotentialDrag = new PointerStep<IPotentialDrag>(static (x, e) => x.OnPotentialDrag(e)),
        BeginDrag = new PointerStep<IBeginDrag>(static (x, e) => x.OnBeginDrag(e)),
        Drag = new PointerStep<IDrag>(static (x, e) => x.OnDrag(e)),
        EndDrag = new PointerStep<IEndDrag>(static (x, e) => x.OnEndDrag(e)),
        Drop = new PointerStep<IDrop>(static (x, e) => x.OnDrop(e)),
        Wheel = new PointerStep<IWheel>(static (x, e) => x.OnWheel(e));

    static readonly Stack<List<Component>> spare = new();

    /// <summary>The nearest node from here upwards whose components handle this step.</summary>
    public Node? Find(Node? from)
    {
        for (var node = from; node.Exists(); node = node.Parent)
            foreach (var component in node.components)
                if (component.IsOn && Handles(component))
                    return node;
        return null;
    }

    /// <summary>Calls the nearest handlers from here upwards and gives their node.</summary>
    public Node? Send(Node? from, PointerEvent e)
    {
        var node = Find(from);
        if (node != null)
            SendTo(node, e);
        return node;
    }

    /// <summary>Calls the handlers on this node only.</summary>
    public void SendTo(Node? node, PointerEvent e)
    {
        if (!node.Exists())
            return;
        // Handlers may add or remove components, or destroy the node.
        var list = spare.TryPop(out var used) ? used : [];
        list.AddRange(node.components);
        foreach (var component in list)
        {
            if (!component.IsOn || !Handles(component))
                continue;
            e.Step = this;
            try
            {
                Call(component, e);
            }
            catch (Exception error)
            {
                Log.Error(component.ToString(), error);
            }
        }
        list.Clear();
        spare.Push(list);
    }

    protected abstract bool Handles(Component component);
    protected abstract void Call(Component component, PointerEvent e);
}

sealed class PointerStep<T>(Action<T, PointerEvent> call) : PointerStep
    where T : class
{
    protected override bool Handles(Component component) => component is T;

    protected override void Call(Component component, PointerEvent e) => call((component as T)!, e);
}
