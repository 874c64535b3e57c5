namespace KITRA.Adv;

/// <summary>The comparisons of an "if" row and of the "if_or" rows after it.</summary>
public sealed class Condition
{
    sealed record Data(int currentNum, IfCondition cond, int num)
    {
        public bool Holds =>
            cond switch
            {
                IfCondition.None => currentNum != 0,
                IfCondition.Equal => currentNum == num,
                IfCondition.Greater => currentNum > num,
                IfCondition.Less => currentNum < num,
                IfCondition.GEQ => currentNum >= num,
                IfCondition.LEQ => currentNum <= num,
                _ => false,
            };
    }

    readonly List<Data> datas = [];
    int jumpId;

    public void Init(int jumpId)
    {
        datas.Clear();
        this.jumpId = jumpId;
    }

    public void Add(int currentNum, IfCondition cond, int num) => datas.Add(new(currentNum, cond, num));

    /// <summary>Jumps unless at least one comparison holds.</summary>
    public void Execute(ScriptData? script)
    {
        if (!datas.Exists(data => data.Holds))
            script?.JumpById(jumpId);
    }
}
