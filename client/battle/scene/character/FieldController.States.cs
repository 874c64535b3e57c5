namespace KITRA.SceneBattle.Character;

// What passive skills do to the dancer of a slot.
public sealed partial class FieldController
{
    public void CharaWait(int charaNo) => this[charaNo].PlayWait();

    public void CharaParalysis(int charaNo) => this[charaNo].Paralysis();

    public void CharaFlog(int charaNo, bool isOn) => this[charaNo].Flog(isOn);

    public void CharaZombies(int charaNo, bool isOn) => this[charaNo].Zombies(isOn);

    public void CharaScarecrow(int charaNo, bool isOn) => this[charaNo].Scarecrow(isOn);

    public void CharaBerserker(int charaNo, bool isOn) => this[charaNo].Berserker(isOn);

    public void CharaSleep(int charaNo, bool isOn) => this[charaNo].Sleep(isOn);

    public void CharaPoison(int charaNo, bool isOn) => this[charaNo].Poison(isOn);

    public void CharaBlackout(int charaNo, bool isOn) => this[charaNo].Blackout(isOn);

    public void CharaConfusion(int charaNo, bool isOn) => this[charaNo].Confusion(isOn);

    /// <summary>The dancer will not take up the dance that was interrupted.</summary>
    public void ResetAnim(int charaNo) => this[charaNo].ResetAnim();

    public void ResetSkillAnimationFlag(int charaNo) => this[charaNo].ResetSkillAnimationFlag();
}
