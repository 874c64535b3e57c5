namespace KITRA.SceneBattle.UI;

using KITRA.App;
using VemraUtil;

/// <summary>Turns part of a score into a wave of hearts, which count only if the player touches them in time.</summary>
public sealed class BattleHeartRootUI : UIBase
{
    public enum patternType
    {
        randOne = 1,
        randTwo,
        randThree,
        randFour,
        dense,
    }

    /// <summary>A heart's life in seconds.</summary>
    const float viewTime = 2;
    const float heartNextTime = .02f;

    /// <summary>The chance in percent of a heart with a double share.</summary>
    const int spRate = 10;
    const int FeverColours = 4;

    static readonly List<BattleHeartUI> heartList = [];

    public required Node heartPrefab;

    ObjectPool<BattleHeartUI>? poolHeart;
    Func<float>? getTimeFunc;

    /// <summary>How many hearts are out, leaving ones included.</summary>
    public static int heartNum => heartList.Count;

    public void Init() => poolHeart = new(heartPrefab);

    public void SetTimeFunc(Func<float> query) => getTimeFunc = query;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        heartList.Clear();
    }

    /// <summary>False when there is no wave, so that the caller keeps the score.</summary>
    public bool SetHeart(int score, int pattern)
    {
        if (score < 1 || heartNum > 0 || !(getTimeFunc?.Invoke() >= viewTime) || !Enum.IsDefined((patternType)pattern))
            return false;
        this.StartRoutine(HeartCreate(score, (patternType)pattern));
        return true;
    }

    IEnumerator HeartCreate(int score, patternType pattern)
    {
        var isFever = BattleSystem.isFever;
        var hasSpecial = !isFever && Luck.Range(0, 100) < spRate;
        var places = HeartWave.Places(pattern);
        var special = hasSpecial ? Luck.Range(0, places.Length) : -1;
        var shares = HeartWave.Shares(score, places.Length, special);
        // The turn that offers hearts may also end the duel.
        for (var i = 0; i < places.Length && !BattleSystem.IsBattleFinish; i++)
        {
            var look =
                i == special ? "heart-special"
                : isFever ? $"heart-fever-{i % FeverColours + 1}"
                : "heart";
            var heart = poolHeart!.Get(Node)!;
            heart.Node.AnchoredPosition = places[i];
            heartList.Add(heart);
            heart.Init(viewTime, shares[i], Assets.Sprite("battle/" + look), Return);
            yield return Wait.Seconds(heartNextTime);
        }
    }

    void Return(BattleHeartUI heart)
    {
        heartList.Remove(heart);
        poolHeart!.Return(heart);
    }

    /// <summary>A pointer that is held or swept over a heart collects it too.</summary>
    protected override void OnFrame()
    {
        if (BattlePauser.IsPause || BattleSystem.IsBattleFinish)
            return;
        for (var touch = 0; touch < Input.Touches.Count; touch++)
        for (var i = heartList.Count - 1; i >= 0; i--)
            if (heartList[i].Covers(Input.Touches[touch].Position))
                heartList[i].Get();
    }
}
