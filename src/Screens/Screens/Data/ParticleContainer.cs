using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;

namespace Data;

/// <summary>Effects by the address of their template. Only the gallery shows it.</summary>
public sealed class ParticleContainer
{
    public string TileMergeParticle = "", goldenTileCollectGoldennessAnimationPrefab = "";

    public static ParticleContainer? DefaultParticles => Shipped.Load<ParticleContainer>("DefaultParticles");
}

internal static class Shipped
{
    public static T? Load<T>(string path) where T : class => GameHost.Current.Part<ContentResources>().Load<T>(path);
}
