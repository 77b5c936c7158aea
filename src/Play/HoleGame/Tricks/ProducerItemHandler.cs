/*
 * Runs a single throw: it picks a free landing place, marks it, turns the producer, waits, plays
 * the firing scenario and launches an item. Initialize supplies the controller, item ids and token
 * of the level, and SetSurfaceView follows once the level has started. The controller does not
 * await PerformThrowAsync, so throws of several producers can overlap; each checks after its waits
 * whether its producer is still active. Until Launch has run the throw owns the indicator,
 * afterwards the in-flight record does.
 */
using Core.ObjectPool;
using Modules.ContentBlocks.Runtime;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Settings;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>A throw from the choice of its target to the landing.</summary>
public sealed partial class ProducerItemHandler(
    IObjectPool objectPool, IHoleGameConfiguration configuration,
    IHoleGameConfigService configService, IHoleGameBombExemptionProvider bombExemptionProvider)
{
    private const uint ObstaclesLayer = 1u << BoardLayers.HoleGameLevelBounds | 1u << BoardLayers.HoleGameProp;

    /// <summary>
    /// Deinitialize leaves this set as it is, so a kind of producer registers its pools once in the
    /// handler's lifetime, not once per level.
    /// </summary>
    private readonly HashSet<string> _registeredProducerItemIds = [];
    private readonly Collider[] _overlapBuffer = new Collider[1];
    private IHoleGameController? _holeGameController;
    private HoleGameModularSurfaceView? _surfaceView;
    private List<string> _allProducibleItemIds = [];
    private CancellationToken _levelToken;

    private IHoleGameItemsView? ItemsView => _holeGameController?.LevelView?.ItemsView;

    public void Initialize(IHoleGameController holeGameController, List<string> allProducibleItemIds, CancellationToken levelToken) =>
        (_holeGameController, _allProducibleItemIds, _levelToken) = (holeGameController, allProducibleItemIds, levelToken);

    public void SetSurfaceView(HoleGameModularSurfaceView? surfaceView) => _surfaceView = surfaceView;

    public void RegisterPools(ProducerDynamicItemsRules rules, string producerItemId)
    {
        if (_registeredProducerItemIds.Add(producerItemId))
            rules.RegisterPools(objectPool, producerItemId);
    }

    /// <summary>Throws an item. The producer may disappear in the meantime; then the target vanishes again.</summary>
    public async Task PerformThrowAsync(int producerIndex, ProducerItemState producer, Func<int, bool> isProducerActive)
    {
        if (producer is not { Rules: { } rules, ItemId: { } producerId } || ItemsView is not { } itemsView)
            return;
        var (settings, token, place) = (configService.ProducerSettings, _levelToken, itemsView.GetItemPosition(producerIndex));
        // The landing place stays fixed from here on, even if the producer moves before the
        // launch. If no free one is found, this throw is dropped and the producer waits a full
        // interval again.
        if (!TryGetLandingPosition(place, settings.ThrowMinRadius, settings.ThrowMaxRadius, rules, out var landing))
            return;
        var (indicator, isThrown) = (TryGetIndicator(rules, producerId, landing, BlastOf(producer)), false);
        try
        {
            await FaceProducerTowards(producerIndex, place, landing, rules, token);
            if (!isProducerActive(producerIndex))
                return;
            await Wait.Seconds(settings.IndicatorLeadTime, token);
            if (!isProducerActive(producerIndex))
                return;
            // A producer without a spawned view skips this scenario but still throws.
            if (itemsView.GetSpawnedItem(producerIndex) is { } view)
                await view.PlayScenarioAsync(rules.FireItemScenarioKey, token);
            // Launch needs the controller, which is cleared when the level ends, so nothing may go
            // on here even if the scenario ended without an exception.
            token.ThrowIfCancellationRequested();
            // The producer may have moved or gone out of sight.
            place = itemsView.GetSpawnedItem(producerIndex)?.Transform.Position ?? place;
            // Only one id is drawn. If its assets are not valid, no other is tried and the
            // indicator goes back.
            if (isProducerActive(producerIndex)
                && ProducerUtils.SelectItemId(producer.ProducedItemIds, _allProducibleItemIds) is { } id
                && configuration.IsAssetsValid(id))
            {
                Launch(id, place, landing, rules, producerId, indicator);
                isThrown = true;
            }
        }
        finally
        {
            if (!isThrown)
                ProducerUtils.ReturnIndicator(objectPool, indicator, producerId);
        }
    }

    private bool TryGetLandingPosition(
        Vector3 producerPosition, float minRadius, float maxRadius, ProducerDynamicItemsRules rules, out Vector3 landing)
    {
        for (var attempt = 0; attempt < rules.MaxLandingAttempts; attempt++)
        {
            var (sin, cos) = MathF.SinCos(GameRandom.Shared.Range(0, MathF.Tau));
            // An angle of 0 and a distance of 3 take a producer at (2, 1, 5) to (5, 0, 5), since
            // the height is dropped to the ground.
            landing = (producerPosition + new Vector3(cos, 0, sin) * GameRandom.Shared.Range(minRadius, maxRadius)) with { Y = 0 };
            if (IsFree(landing, rules.LandingOverlapRadius))
                return true;
        }
        landing = Vector3.Zero;
        return false;
    }

    /// <summary>
    /// A missing surface view or items view does not forbid a place, because null is neither false
    /// nor true in these comparisons. The sphere for culled items is raised by its radius: with 0.3
    /// it spans heights 0 to 0.6.
    /// </summary>
    private bool IsFree(Vector3 place, float radius) =>
        _surfaceView?.IsValidPosition(place) != false
        && GameHost.Current.Part<PhysicsWorld>().OverlapSphere(place, radius, _overlapBuffer, ObstaclesLayer) == 0
        && ItemsView?.HasCulledItemInSphere(place + Vector3.UnitY * radius, radius) != true;

    /// <summary>
    /// Measured from the hole's rim: with a hole radius of 1 and a reach of 2, a centre distance of
    /// 3 still counts.
    /// </summary>
    private bool IsNearHole(Vector3 place, float reach) =>
        _holeGameController?.LevelView?.PlayerView is { } hole && Vector3.Distance(hole.PlayerPosition, place) - hole.HoleRadius <= reach;

    private SceneObject? TryGetIndicator(ProducerDynamicItemsRules rules, string producerItemId, Vector3 place, float blast)
    {
        if (rules.TargetIndicatorPrefab == null
            || objectPool.Get<SceneObject>(
                ProducerDynamicItemsRules.GetIndicatorPoolContext(producerItemId),
                ProducerDynamicItemsRules.IndicatorElementId) is not { } indicator)
            return null;
        indicator.Transform.Position = place;
        indicator.Transform.Rotation = Quaternion.Identity;
        // Set each time, since a pooled indicator may still hold the value of an earlier throw.
        indicator.Get<ProducerTargetIndicatorView>()?.Blast = blast;
        return indicator;
    }

    /// <summary>
    /// One grenade among the ids is enough for the warning, because the item is drawn only at
    /// launch, after the indicator has appeared.
    /// </summary>
    private float BlastOf(ProducerItemState producer) =>
        producer.ProducedItemIds?.Exists(id => configuration.GetConfig(id)?.ProducerCapability?.IsGrenade == true) == true
            ? configService.ProducerSettings.ExplosionRadius : 0;

    /// <summary>Models look against their z, so that axis ends up pointing away from the target.</summary>
    private async Task FaceProducerTowards(int producerIndex, Vector3 place, Vector3 target, ProducerDynamicItemsRules rules, CancellationToken token)
    {
        // A target 4 units along +x gives (-4, 0) and an angle of -90 degrees, which turns the z
        // axis to -x and so the front to the target.
        var way = new Vector2(place.X - target.X, place.Z - target.Z);
        if (way.LengthSquared() < 1e-10f || ItemsView?.GetSpawnedItem(producerIndex) is not { } view)
            return;
        await view.TurnTo(
            Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Y)), rules.RotationDuration, rules.RotationCurve, token);
        token.ThrowIfCancellationRequested();
    }
}
