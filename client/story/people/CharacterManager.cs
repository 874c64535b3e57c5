namespace KITRA.Adv;

using VemraUtil;

/// <summary>The stage: brings characters on and off, and keeps the last few loaded.</summary>
public sealed class CharacterManager : BehaviourBase
{
    const int LoadedCharacters = 4;
    const int Fenn = 10,
        CloakroomLady = 15,
        NemmetsMum = 20;

    /// <summary>How much higher the smallest people stand in a close-up.</summary>
    const float CloseUpLift = .152f;

    public required Node template;
    public Node?[] charaPoses = [];

    readonly Dictionary<string, Character> characterObjs = [];
    readonly LRUCache<string> lruCache = new(LoadedCharacters);

    /// <summary>Somebody has to leave because another takes their place, not because the script says so.</summary>
    public event Action<Character>? PushedOff;

    public Node?[] TransCharaPoses => charaPoses;

    /// <summary>Those who stand on the stage.</summary>
    public Character[] Present => [.. GetAll().Where(each => each.IsIn)];

    protected override void OnCreate() => lruCache.OnRemoveCache = Evict;

    void Evict(string id)
    {
        if (!characterObjs.Remove(id, out var character))
            return;
        character.UnloadAsset();
        character.DestroyEffects();
        character.Node.Destroy();
    }

    Character? Find(string id) => characterObjs.GetValueOrDefault(id);

    public Character[] GetAll() => [.. characterObjs.Values];

    /// <summary>Loads a character at its place; one that wears something else leaves first.</summary>
    public IEnumerator Load(string id, Data.Character.Data data)
    {
        if (charaPoses.ElementAtOrDefault((int)data.displayPos) is not { } root)
            yield break;
        if (Find(id) is not { } character)
        {
            if (Instantiate(template, root)?.Get<Character>() is not { } made)
                yield break;
            character = made;
            character.Node.SetLayer(root.Layer);
            character.Init(data);
            characterObjs[id] = character;
        }
        if (character.IsNeedload(data.charaNo, data.bodyId))
            yield return character.Out(false);
        character.CurrentPos = data.displayPos;
        if (character.Node.Parent != root)
            character.WalkTo(root);
        yield return character.Load(data.charaNo, data.bodyId);
        character.Node.AnchoredPosition = new(
            0,
            data.charaNo is (Fenn or CloakroomLady or NemmetsMum) && data.displayPos == CharaDisplayPos.Center ? CloseUpLift : 0
        );
        character.Z = data.posZ;
    }

    /// <summary>Brings a character on, after those who stand in its way have left.</summary>
    public IEnumerator On(string id, Data.Character.Data data)
    {
        static bool IsCentre(CharaDisplayPos pos) => pos is CharaDisplayPos.Center or CharaDisplayPos.CenterSmall;
        // Somebody who listens while others come and go must not be the one that is unloaded.
        foreach (var present in Present)
            lruCache.Add(present.CharaData.id);
        lruCache.Add(id);
        yield return Load(id, data);
        foreach (var other in GetAll())
        {
            var isInTheWay = IsCentre(other.CurrentPos) || IsCentre(data.displayPos) || other.CurrentPos == data.displayPos;
            if (other == Find(id) || !other.IsIn || !isInTheWay)
                continue;
            PushedOff?.Invoke(other);
            yield return other.Out(false);
        }
        if (Find(id) is { } character)
            yield return character.In(false);
    }

    public IEnumerator Off(string id)
    {
        if (Find(id) is { } character)
            yield return character.Out(false);
    }

    public IEnumerator OffAll(bool immediate)
    {
        foreach (var leaving in GetAll().Select(character => StartRoutine(character.Out(immediate))).ToList())
            yield return leaving;
    }

    public void RemoveAll()
    {
        foreach (var character in GetAll())
            character.Node.Destroy();
        characterObjs.Clear();
    }

    /// <summary>Empty names leave what plays; the record takes the face in any case.</summary>
    public void PlayMotion(string id, string face, string gesture, string posture, string arm)
    {
        if (Find(id) is not { } character)
            return;
        character.PlayMotion(face, gesture, posture, arm);
        var data = character.CharaData;
        data.faceMotionName = face;
        if (gesture != "")
            data.gestureMotionName = gesture;
        if (posture != "")
            data.postureMotionName = posture;
        if (arm != "")
            data.arm = arm;
    }

    /// <summary>Lights those who speak and shades those who listen; without speakers all are lit.</summary>
    public void SetSpeakers(params string[] ids)
    {
        foreach (var (id, character) in characterObjs)
        {
            character.IsListening = ids.Length > 0 && !ids.Contains(id);
            if (character.IsListening)
                character.Hear();
        }
    }

    public void StartAutoLipSync(string id, string voiceId) => Find(id)?.StartLipSync(voiceId);

    public void MessageFinished(string id) => Find(id)?.MessageFinished();

    public void SetColor(string id, Color color) => Find(id)?.Color = color;

    public void SetPosZ(string id, float z) => Find(id)?.Z = z;

    public void SetEmoticon(string id, FeelingType type) => Find(id)?.SetEmoticon(type);
}
