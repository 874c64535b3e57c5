public static class ParticleExtension
{
    /// <summary>Takes particles away for players who switched effects off.</summary>
    public static void RemoveParticlesInChilren(this Node obj)
    {
        if (SaveData.Instance.userData.IsEffect)
            return;
        foreach (var particles in obj.GetAll<Particles>())
            particles.Node.Destroy();
    }
}
