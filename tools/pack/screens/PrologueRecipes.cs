/*
 * Describes a single package for the name entry, holding a softened picture of the gate made by
 * Atlas.SaveSoft.
 */
namespace Pack;

/// <summary>The backdrop of the name entry.</summary>
static class PrologueRecipes
{
    const string Gate = "backgrounds/gate.svg";

    public static IEnumerable<Recipe> All(Source source) =>
        [
            Recipe.Package("prologue", 3, [Gate], (package, from) =>
                Atlas.SaveSoft(package, "Prologue/soft", "gate", from.Drawing(Gate))
            ),
        ];
}
