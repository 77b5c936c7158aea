/*
 * Lends out pooled effects for merged tiles and collected golden tiles. OnWake fills both pools
 * from the templates in ParticleContainer, so it has to run before either Create method. Each of
 * those takes an effect through Take, which hands it its pool, and then starts it.
 */
using Controllers;
using Data;
using Nelvora.Core;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.GameLoop.Effects;

/// <summary>Has effects ready that are needed often. Only the gallery shows it.</summary>
public sealed class ParticlesManager : SceneSingleton<ParticlesManager>
{
    private PoolController _mergeAnimPool = null!, _goldenTileCollectGoldennessAnimationPool = null!;

    public ParticlesManager() => Screen().With(this);

    public void CreateMergeAnimation(Vector3 position)
    {
        var effect = Take<ParticleSystemController>(_mergeAnimPool);
        effect.PlayAnimation(position);
        effect.SceneObject.Get<ParticleSystem>()!.Finished += Rest;

        // Unsubscribes before the effect goes back, because the same object is lent out again. A
        // handler left behind would run at the end of the next merge too, and return the effect
        // twice.
        void Rest()
        {
            effect.SceneObject.Get<ParticleSystem>()!.Finished -= Rest;
            effect.ReturnToPool();
        }
    }

    public void CreateGoldenTileCollectGoldennessAnimation(Vector3 spawnPosition, Vector3 targetPosition, Action? callback) =>
        Take<GoldenTileCollectGoldennessAnimation>(_goldenTileCollectGoldennessAnimationPool)
            .MoveToTargetPosition(spawnPosition, targetPosition, callback);

    protected override void OnWake()
    {
        var templates = ParticleContainer.DefaultParticles
            ?? throw new InvalidOperationException("content/DefaultParticles.json names the effects, and is missing");
        _mergeAnimPool = Pool(templates.TileMergeParticle, 10, "MergeParticles");
        _goldenTileCollectGoldennessAnimationPool = Pool(
            templates.goldenTileCollectGoldennessAnimationPrefab, 4, "GoldenTileCollectGoldennessAnimationPool");
    }

    /// <summary>
    /// Gives each pool a named, empty group under the manager as the parent for its objects.
    /// </summary>
    private PoolController Pool(string template, int size, string name)
    {
        var parent = Group(0, 0);
        parent.Name = name;
        SceneObject.Add(parent);
        return new(Templates.Create(template), size, parent);
    }

    /// <summary>
    /// The template must carry a T at its root, or the call to Initialize fails on null.
    /// </summary>
    private static T Take<T>(PoolController pool) where T : ParticleSystemController
    {
        var effect = pool.CreateObject().Get<T>()!;
        effect.Initialize(pool);
        return effect;
    }
}
