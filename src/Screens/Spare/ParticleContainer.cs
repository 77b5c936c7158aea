namespace Data;

/// <summary>Effects by the address of their template. Only the gallery shows it.</summary>
public sealed class ParticleContainer
{
    public string TileMergeParticle = "", goldenTileCollectGoldennessAnimationPrefab = "";

    public static ParticleContainer? DefaultParticles => Shipped.Load<ParticleContainer>("DefaultParticles");
}
