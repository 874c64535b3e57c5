namespace KITRA.SceneTouch.Character.Collider;

using VemraUtil;

/// <summary>The parts of a character that have hit areas.</summary>
public enum ColliderPartsType
{
    PARTS_UNKNOWN = -1,
    PARTS_TOP,
    PARTS_FACE,
    PARTS_BODY,
    PARTS_RIGHT_ARM,
    PARTS_LEFT_ARM,
    PARTS_RIGHT_HIGHTOUCH,
    PARTS_LEFT_HIGHTOUCH,
    PARTS_TYPE_MAX,
}

/// <summary>All hit areas of one character: seven parts, each with one variant for every layout of costume.</summary>
public sealed class ColliderControl : UIBase
{
    static readonly string[] tags =
    [
        Tag.Top,
        Tag.Face,
        Tag.Body,
        Tag.RightArm,
        Tag.LeftArm,
        Tag.RightHighTouch,
        Tag.LeftHighTouch,
    ];

    public required Node fxHighTouchObj;
    public required ColliderPartsManager partsTop,
        partsFace,
        partsBody,
        partsRightArm,
        partsLeftArm,
        partsRightHighTouch,
        partsLeftHighTouch;

    readonly List<Node> fxHighTouchList = [];

    /// <summary>In the order of <see cref="ColliderPartsType"/>.</summary>
    ColliderPartsManager?[] parts = [];

    public static ColliderPartsType ConvertPartsType(string? tag) => (ColliderPartsType)Array.IndexOf(tags, tag);

    protected override void OnCreate() =>
        parts = [partsTop, partsFace, partsBody, partsRightArm, partsLeftArm, partsRightHighTouch, partsLeftHighTouch];

    ColliderPartsManager? Part(ColliderPartsType type) => parts.ElementAtOrDefault((int)type);

    /// <summary>Shows this variant of every part, counted from 1.</summary>
    public void Initialize(int parts_type)
    {
        foreach (var part in parts)
            part?.PartsTypeIndex = parts_type;
    }

    public void SetActiveParts(ColliderPartsType type, bool active) => SetActive(Part(type), active);

    public void SetActiveHighTouch(bool bOthersParts, bool left, bool right)
    {
        for (var type = ColliderPartsType.PARTS_TOP; type <= ColliderPartsType.PARTS_LEFT_ARM; type++)
            SetActiveParts(type, bOthersParts);
        partsLeftHighTouch.Node.Active = left;
        partsRightHighTouch.Node.Active = right;
    }

    /// <summary>Draws the areas, for whoever lays them out.</summary>
    public void SetEnableRenderer(bool enable)
    {
        foreach (var type in Enum.GetValues<ColliderPartsType>())
            SetEnablePartsRenderer(type, enable);
    }

    public void SetEnablePartsRenderer(ColliderPartsType type, bool enable)
    {
        foreach (var area in Part(type)?.PartsList ?? [])
            area.SetEnableRenderer(enable);
    }

    /// <summary>Writes its part's name on each area.</summary>
    public void SetEnableText(bool enable)
    {
        foreach (var area in parts.SelectMany(part => part?.PartsList ?? []))
            area.SetEnableText(enable);
    }

    public int GetPartsPriority(ColliderPartsType type) => Part(type)?.priority ?? -1;

    /// <summary>The first area of a part.</summary>
    public Node? GetPartsColliderRect(ColliderPartsType type) => Part(type)?.PartsList.FirstOrDefault()?.Node;

    public void PlayHighTouchFx(bool left, bool right)
    {
        if (right)
            AddHint(partsRightHighTouch);
        if (left)
            AddHint(partsLeftHighTouch);
    }

    void AddHint(ColliderPartsManager? part)
    {
        foreach (var area in part?.PartsList ?? [])
            if (Instantiate(fxHighTouchObj, area.Node) is { } hint)
                fxHighTouchList.Add(hint);
    }

    public void ReleaseHighTouchFx()
    {
        foreach (var hint in fxHighTouchList)
            hint.Destroy();
        fxHighTouchList.Clear();
    }
}

/// <summary>One part of the character. Its children are its variants, of which at most one is shown.</summary>
public sealed class ColliderPartsManager : UIBase
{
    /// <summary>Where a touch meets several parts, the highest counts.</summary>
    public int priority = -1;

    ColliderPartsTypeManager[] partsTypeList = [];
    ColliderPartsTypeManager? shown;

    /// <summary>The areas of the variant that is shown.</summary>
    public IReadOnlyList<ColliderParts> PartsList => shown?.PartsList ?? [];

    /// <summary>Counted from 1; a variant that does not exist changes nothing.</summary>
    public int PartsTypeIndex
    {
        set
        {
            if (partsTypeList.ElementAtOrDefault(value - 1) is not { } variant)
                return;
            SetActive(shown, false);
            shown = variant;
            SetActive(shown, true);
        }
    }

    protected override void OnCreate()
    {
        partsTypeList =
        [
            .. Node.Children.Select(child => child.Get<ColliderPartsTypeManager>()).OfType<ColliderPartsTypeManager>(),
        ];
        foreach (var variant in partsTypeList)
            SetActive(variant, false);
    }
}

/// <summary>One variant of a part; its children are the hit areas.</summary>
public sealed class ColliderPartsTypeManager : UIBase
{
    public IReadOnlyList<ColliderParts> PartsList =>
        [.. Node.Children.Select(child => child.Get<ColliderParts>()).OfType<ColliderParts>()];
}

/// <summary>One hit area, with a picture and a label that only the collider editor shows.</summary>
public sealed class ColliderParts : UIBase
{
    public required Picture colRenderer;
    public required Text text;

    public void SetEnableRenderer(bool enable) => colRenderer.Node.Active = enable;

    public void SetEnableText(bool enable)
    {
        text.Value = Node.Tag;
        text.Node.Active = enable;
    }
}
