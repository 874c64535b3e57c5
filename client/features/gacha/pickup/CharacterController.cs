/*
 * Shows a character either as an animated costume or as a still picture in duel poses. Init resets
 * everything from the last card, chooses the starting side and starts a routine for each side the
 * card has, so both load whichever is visible. The costume routine cycles through the motions
 * until it is stopped. The pose routine fills two texture fields, and the events of the animation
 * clip, handed on by AnimationEvent, switch the picture between them.
 */
namespace KITRA.Modal.Pickup;

using KITRA.Emote;
using VemraUtil.Emote;

/// <summary>The card's character in the costume or the duel outfit that it brings; with both, a switch changes between them.</summary>
public sealed class CharacterController : UIBase
{
    const float MotionSeconds = 5;
    static readonly MotionType[] motions = [MotionType.Nomal, MotionType.Pleased, MotionType.Sad, MotionType.TouchIn];

    public required LayeredCharacter emotePlayer;
    public required RawPicture imageChara;
    public required Node goCostume,
        goBattleImage;
    public required Toggle toggleChangeDisplay;
    public required AnimationEvent animationEvent;

    Texture? textureImageCharaNormal,
        textureImageCharaGreat;

    public void Init(ICardData cardData, bool bCostume, bool bBattleImage)
    {
        // Ends the last card's costume loop, which has no end of its own, and a pose load that
        // could still write the old textures.
        StopAllRoutines();
        emotePlayer.Enabled = false;
        textureImageCharaNormal = null;
        textureImageCharaGreat = null;
        imageChara.Texture = null;
        // Both handlers read the fields when the event fires, not now, so they pick up poses that
        // finish loading later. Until then they set null.
        animationEvent.OnChangeNormalTexture = () => imageChara.Texture = textureImageCharaNormal;
        animationEvent.OnChangeCriticalTexture = () => imageChara.Texture = textureImageCharaGreat ?? textureImageCharaNormal;

        toggleChangeDisplay.Node.Active = bCostume && bBattleImage;
        // No listener is attached while the starting value is set, so this cannot sound like a
        // tap. ShowCostume is called directly below instead.
        SetToggleListener(toggleChangeDisplay, null);
        SetToggleValue(toggleChangeDisplay, bCostume);
        SetToggleListener(toggleChangeDisplay, isCostume =>
        {
            SePlayer.PlaySE(SeId.Select, false);
            ShowCostume(isCostume);
        });
        ShowCostume(bCostume);
        // Takes the first costume, so bCostume may be true only for a card that has at least one
        // costume reward.
        if (bCostume)
            StartRoutine(RunCostume(cardData.GetTreeRewards(TreeRewardType.Costume)[0].id));
        // The number is padded to seven digits: 123 becomes ch0000123.
        if (bBattleImage)
            StartRoutine(LoadPoses($"ch{cardData.BattleImageNo:0000000}"));
    }

    void ShowCostume(bool isCostume)
    {
        goCostume.Active = isCostume;
        goBattleImage.Active = !isCostume;
    }

    IEnumerator RunCostume(int collectionId)
    {
        // A costume missing from the collection data ends the routine with the player still
        // disabled.
        if (ResponseCache.MetaGetData?.GetCollection(collectionId) is not { } costume)
            yield break;
        EmotePlayerBase.UnLoadEmoteCharacterData(emotePlayer);
        EmotePlayerBase.RefleshTimelines(emotePlayer);
        DressupSetManager.GetCostumePathByCostumeCode(costume.collection_code, out var charaId, out _);
        yield return Loader.LoadCharacterByCollectionData(emotePlayer, 0, costume.collection_code, ModalPickup.ASSET_TAG);
        emotePlayer.Enabled = true;
        // With four motions of five seconds each, a round takes about 20 seconds.
        while (true)
            foreach (var motion in motions)
            {
                EmotePlayerBase.PlayMotion(emotePlayer, MotionPathManager.GetMotionPathFromServerType(motion, charaId));
                yield return Wait.Seconds(MotionSeconds);
            }
    }

    IEnumerator LoadPoses(string dancer)
    {
        var bundle = AssetBundle.Utility.GetBattleCharaAssetBundleName(dancer);
        var normal = AssetBundles.Manager.LoadAsset(bundle, dancer + "_dance011_1", null, ModalPickup.ASSET_TAG);
        yield return normal;
        var great = AssetBundles.Manager.LoadAsset(bundle, dancer + "_critical2", null, ModalPickup.ASSET_TAG);
        yield return great;
        // Both fields are set only after both loads have ended, so a clip event never finds one
        // pose of the pair without the other having been tried.
        textureImageCharaNormal = normal.GetAsset<Texture>();
        textureImageCharaGreat = great.GetAsset<Texture>();
        imageChara.Texture = textureImageCharaNormal;
    }
}

/// <summary>Hands the events of the dancer's clip on.</summary>
public sealed class AnimationEvent : Component
{
    public Action? OnChangeCriticalTexture { get; set; }
    public Action? OnChangeNormalTexture { get; set; }

    public void ChangeCriticalTexture() => OnChangeCriticalTexture?.Invoke();

    public void ChangeNormalTexture() => OnChangeNormalTexture?.Invoke();
}
