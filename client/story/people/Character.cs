namespace KITRA.Adv;

using System.Numerics;
using VemraUtil.Emote;
using Sounds = Sound.Manager;

/// <summary>One person on the stage.</summary>
public sealed class Character : UIBase
{
    public const string DefaultWaitMotion = "待機ループ00";
    public const float FadeTime = .25f;

    const int FaceSlot = 1,
        PostureSlot = 2,
        ArmSlot = 3;
    const int WaitSlot = 1,
        GestureSlot = 2;

    /// <summary>Layout units in one unit of a character at the sides.</summary>
    const float SideScale = 650;

    /// <summary>The way that somebody comes or goes, in the character's units, and its time.</summary>
    const float StepLength = .32f,
        StepTime = .45f;
    const float ShadeTime = .18f;

    /// <summary>Patterns with a hand held out, and the one with both at the body.</summary>
    const string OpenArms = "BCE",
        ClosedArms = "D";
    static readonly Color ListenerShade = new(.74f, .70f, .82f);

    public required Node feelingFront;
    public required LayeredCharacter emotePlayer;
    public required LipSync lipSynchControl;

    readonly List<Node> currentEffects = [];
    int currentCharaId = -1,
        currentBodyType = -1;
    Color currentColor = Color.White;
    float shade;

    /// <summary>Lines of others since the last movement of one's own.</summary>
    int heard;

    Routine? coLipSync;
    bool bMessageFinished;

    public Data.Character.Data CharaData { get; private set; } = new();
    public CharaDisplayPos CurrentPos { get; set; }
    public LayeredCharacter? Emote => emotePlayer;

    /// <summary>Stands a little in the shade while somebody else speaks.</summary>
    public bool IsListening { get; set; }

    public bool IsIn { get; set; }

    public bool AutoLipSynch
    {
        set => lipSynchControl.Automatic = value;
    }

    /// <summary>The tint; its alpha is ignored.</summary>
    public Color Color
    {
        set
        {
            CharaData.color = value;
            var old = currentColor;
            void Mix(float share)
            {
                currentColor = Color.Lerp(old, value, share);
                ApplyColor();
            }
            Tween.Run(Node, Mix, ShadeTime);
        }
    }

    public float Z
    {
        set
        {
            Node.Z = value;
            CharaData.posZ = value;
        }
    }

    /// <summary>People at the sides come from their wing, those in the centre from below.</summary>
    Vector2 Wing =>
        CurrentPos switch
        {
            CharaDisplayPos.Left => new(-StepLength, 0),
            CharaDisplayPos.Right => new(StepLength, 0),
            _ => new(0, -StepLength / 4),
        };

    public void Init(Data.Character.Data data)
    {
        CharaData = data;
        CurrentPos = data.displayPos;
        currentColor = data.color;
        AutoLipSynch = false;
        lipSynchControl.Interval = .13f;
        EmotePlayerBase.SetLipSynchInfo(lipSynchControl);
    }

    protected override void OnFrame()
    {
        var next = Math.Clamp(shade + (IsListening ? 1 : -1) * Clock.Delta / ShadeTime, 0, 1);
        if (next == shade)
            return;
        shade = next;
        ApplyColor();
    }

    void ApplyColor() =>
        emotePlayer.Color = (currentColor * Color.Lerp(Color.White, ListenerShade, shade)).WithAlpha(emotePlayer.Alpha);

    public bool IsNeedload(int charaNo, int bodyId) => charaNo != currentCharaId || bodyId != currentBodyType;

    public IEnumerator Load(int charaNo, int bodyId)
    {
        if (!IsNeedload(charaNo, bodyId))
            yield break;
        currentCharaId = charaNo;
        currentBodyType = bodyId;
        emotePlayer.Alpha = 0;
        ApplyColor();
        yield return KITRA.Emote.Loader.LoadCharacter(emotePlayer, charaNo, bodyId, true, true, Manager.AssetTag);
        if (!emotePlayer.IsInitialised)
            yield break;
        emotePlayer.SwingsWithNode = false;
        CharaData.currentArm = "A";
        PlayMotion(CharaData.faceMotionName, CharaData.gestureMotionName, CharaData.postureMotionName, CharaData.arm);
    }

    public void UnloadAsset() => KITRA.Emote.Loader.UnloadCharacter(currentCharaId);

    public IEnumerator In(bool immediate)
    {
        if (IsIn)
            yield break;
        IsIn = true;
        IsListening = false;
        emotePlayer.Enabled = true;
        emotePlayer.Node.AnchoredPosition = Wing;
        // Somebody who walks is there from the first steps on, and no ghost.
        EmotePlayerBase.TweenAlpha(emotePlayer, 1, immediate ? 0 : StepTime / 3, 0);
        yield return Tween.Move(emotePlayer.Node, Vector2.Zero, immediate ? 0 : StepTime, Curve.Names["out"]);
    }

    /// <summary>Takes another place on the stage, and walks there if it can be seen. Ends at once.</summary>
    public void WalkTo(Node place)
    {
        if (Node.Parent is not { } present)
            return;
        Node.SetParent(place);
        if (!IsIn)
            return;
        DestroyEffects();
        // Where it stood, measured in the new place.
        emotePlayer.Node.AnchoredPosition =
            new Vector2(present.LocalPosition.X - place.LocalPosition.X, present.LocalPosition.Y - place.LocalPosition.Y)
            / place.Scale.X;
        emotePlayer.Node.Scale = new(present.Scale.X / place.Scale.X);
        Tween.Move(emotePlayer.Node, Vector2.Zero, StepTime, Curve.Names["inOut"]);
        Tween.Scale(emotePlayer.Node, Vector2.One, StepTime, Curve.Names["inOut"]);
    }

    public IEnumerator Out(bool immediate)
    {
        if (!IsIn)
            yield break;
        DestroyEffects();
        coLipSync?.Stop();
        AutoLipSynch = false;
        IsIn = false;
        const float lastSteps = StepTime / 3;
        Tween.Move(emotePlayer.Node, Wing, immediate ? 0 : StepTime, Curve.Names["fall"]);
        yield return EmotePlayerBase.TweenAlpha(emotePlayer, 0, immediate ? 0 : lastSteps, immediate ? 0 : StepTime - lastSteps);
        emotePlayer.Enabled = IsIn;
    }

    /// <summary>Whoever listens to a second line stops gesturing.</summary>
    public void Hear()
    {
        if (++heard == 2)
            DrawInHands();
    }

    /// <summary>A hand that is held out comes back to the body until the next line of one's own.</summary>
    public void DrawInHands()
    {
        if (OpenArms.Contains(CharaData.currentArm))
            PlayMotion("", "", "", ClosedArms);
    }

    /// <summary>What plays already goes on; empty names change nothing.</summary>
    public void PlayMotion(string face, string gesture, string posture, string arm)
    {
        heard = 0;
        if (face != "")
            EmotePlayerBase.PlayMainTimeLine(emotePlayer, face, FaceSlot, false);
        if (posture != "")
            EmotePlayerBase.PlayMainTimeLine(emotePlayer, posture, PostureSlot, false);
        if (arm != "" && arm != CharaData.currentArm)
        {
            EmotePlayerBase.PlayMainTimeLine(
                emotePlayer,
                string.Format(EmotePlayerBase.FormatChangeArmMotion, CharaData.currentArm, arm),
                ArmSlot,
                false
            );
            CharaData.currentArm = arm;
        }
        EmotePlayerBase.PlayDiffTimeLine(emotePlayer, DefaultWaitMotion, WaitSlot, false);
        // A gesture that has ended keeps its slot, so it needs a restart to be made again.
        if (gesture != "")
            EmotePlayerBase.PlayDiffTimeLine(emotePlayer, gesture, GestureSlot, !emotePlayer.IsPlaying(false, GestureSlot));
    }

    /// <summary>Shows an emotion mark beside the head, where no picture in the middle of the screen covers it.</summary>
    public void SetEmoticon(FeelingType type)
    {
        if (Node.Parent is not { } root)
            return;
        var height =
            CurrentPos == CharaDisplayPos.Center
                ? 971 / root.Scale.Y + (type == FeelingType.Gloomy ? .188f : .288f)
                : 633 / root.Scale.Y + .288f;
        if (Instantiate(feelingFront, root) is not { } effect)
            return;
        effect.SetLayer(root.Layer);
        effect.LocalPosition = new(0, height, Node.Z - 1);
        effect.Scale = new(1 / SideScale);
        // Only the place is mirrored: notes of music would else be back to front.
        if (CurrentPos == CharaDisplayPos.Left)
            foreach (var mark in effect.Children)
                mark.AnchoredPosition *= new Vector2(-1, 1);
        effect.Get<FeelingEffect>()?.Set(type);
        currentEffects.Add(effect);
    }

    public void DestroyEffects()
    {
        currentEffects.ForEach(effect => effect.Destroy());
        currentEffects.Clear();
    }

    /// <summary>Moves the lips with the voice if it plays, and by themselves until the line has been typed.</summary>
    public void StartLipSync(string voiceId)
    {
        coLipSync?.Stop();
        AutoLipSynch = true;
        coLipSync = StartRoutine(LipSyncCheck(voiceId));
    }

    public void MessageFinished() => bMessageFinished = true;

    IEnumerator LipSyncCheck(string voiceId)
    {
        bool IsVoicePlaying() => voiceId != "" && Sounds.IsPlayVoice(voiceId);
        bMessageFinished = false;
        lipSynchControl.Target = IsVoicePlaying() ? Sounds.CurrentVoiceSource : null;
        do
        {
            yield return null;
            if (!IsVoicePlaying())
                lipSynchControl.Target = null;
        } while (!bMessageFinished || IsVoicePlaying());
        AutoLipSynch = false;
    }
}
