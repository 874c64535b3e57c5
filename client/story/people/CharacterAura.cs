namespace KITRA.Adv;

/// <summary>The auras behind the places on the stage.</summary>
public sealed class CharacterAura(PlaySetting setting)
{
    readonly Dictionary<CharaDisplayPos, Node> auras = [];

    public void CreateAura(CharaDisplayPos pos, CharaAuraType type)
    {
        var template = setting.charaAuraPrefabs.ElementAtOrDefault((int)type);
        var place = setting.charaManager?.TransCharaPoses.ElementAtOrDefault((int)pos);
        if (template == null || place == null || setting.bgManager?.Node is not { } transRoot)
            return;
        RemoveAura(pos);
        var aura = template.Clone(transRoot);
        aura.SetLayer(transRoot.Layer);
        aura.Position = aura.Position with { X = place.Position.X };
        auras[pos] = aura;
    }

    public void RemoveAura(CharaDisplayPos pos)
    {
        if (auras.Remove(pos, out var aura))
            Tween.Fade(aura, 0, Character.FadeTime).OnFinished(aura.Destroy);
    }
}
