namespace Bench;

/// <summary>How often each thing is measured. With KITRA_BRIEF=1, as ./test sets it, only so often that every line has run.</summary>
static class Effort
{
    public static bool IsBrief { get; } = Environment.GetEnvironmentVariable("KITRA_BRIEF") == "1";

    public static int Of(int usual, int brief = 1) => IsBrief ? brief : usual;
}
