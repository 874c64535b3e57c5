namespace KITRA.SceneBattle;

/// <summary>What an exchange of active skills adds to each side's score, and the loser's protection in percent.</summary>
public readonly record struct ExchangeResult(int Player, int Enemy, bool PlayerWon, int Protection)
{
    /// <summary>The winner gains the ratio's share and the loser loses the rest. The player's chain bonus is offered as hearts.</summary>
    /// <param name="openedByPlayer">Who used the first skill; a positive score means that this side won.</param>
    /// <param name="baseScore">The exchange's score before the chain bonus.</param>
    /// <param name="scoreAfterBonus">The same with the bonus.</param>
    /// <param name="ratio">The winner's share in percent.</param>
    /// <param name="skillUseNum">How many skills the player used.</param>
    /// <param name="heartFunc">Offers points and a pattern to the hearts; true when they take them.</param>
    public static ExchangeResult Split(
        bool openedByPlayer,
        int baseScore,
        int scoreAfterBonus,
        int ratio,
        int skillUseNum,
        Func<int, int, bool>? heartFunc
    )
    {
        var playerWon = openedByPlayer == (scoreAfterBonus >= 0);
        var plain = Math.Abs(baseScore);
        var total = Math.Abs(scoreAfterBonus);
        var protection = PassiveSkillController.instance.OfSide(PassiveSkillController.SkillInfluence.protection, !playerWon);
        ScoreController.Of(!playerWon).isUseProtection = true;
        if (!playerWon)
        {
            var loss = (100 - ratio) * total / 100;
            return new(Protected(-loss, protection), total - loss, false, protection);
        }

        var gain = ratio * total / 100;
        var enemyChange = Protected(gain - total, protection);
        var bonus = gain - ratio * plain / 100;
        var pattern = skillUseNum == CharacterDataStorage.Slots ? ScoreController.DenseHearts : skillUseNum + 1;
        if (!ScoreController.player.IsMaxAddScore(plain) && heartFunc?.Invoke(bonus, pattern) == true)
            gain -= bonus;
        return new(gain, enemyChange, true, protection);
    }

    static int Protected(int change, int protection) => (int)(change * ((100 - protection) / 100f));
}
