/*
 * Offers two particle effects as templates, both built by one helper: a trail whose controller can
 * fly along a path, and sparkles whose controller plays them at one place.
 */
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.GameLoop.Effects;

/// <summary>The shine that a golden tile leaves, on its way to where they are counted.</summary>
public sealed class GoldenTileCollectGoldennessAnimation(ParticleSystem particleSystem) : MovingParticleSystemController(particleSystem)
{
    [Template("GoldenTileCollectGoldennessAnimation")]
    public static SceneObject Create() => Effect(Trail(), static shine => new GoldenTileCollectGoldennessAnimation(shine));

    [Template("TileMergeParticle")]
    public static SceneObject CreateMerge() => Effect(Sparkles(180), static burst => new ParticleSystemController(burst));

    private static SceneObject Effect(ParticleSystem particles, Func<ParticleSystem, Component> controller)
    {
        // The controller sits on the group and the particles inside it, so a controller that moves
        // or scales its own object takes them along.
        var effect = Group(0, 0);
        effect.Add(particles);
        return effect.With(controller(particles));
    }
}
