namespace Pack;

/// <summary>The backdrop of the name entry.</summary>
static class PrologueRecipes
{
    const string Gate = "backgrounds/gate.svg";

    /// <summary>Drawn this small and shown large, the gate is soft without a blur.</summary>
    const float SoftScale = .1f;

    public static IEnumerable<Recipe> All(Source source) =>
        [
            Recipe.Package("prologue", 2, [Gate], (package, from) =>
                Atlas.SaveParts(package, "Prologue/soft", SoftScale, [("gate", from.Drawing(Gate))])
            ),
        ];
}
