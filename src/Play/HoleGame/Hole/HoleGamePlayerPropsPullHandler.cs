/*
 * Works out how far and how hard the hole pulls. OnLevelStarted takes the level's state, reads the
 * tuning values and listens to the magnet and the reverse magnet; OnLevelUnloaded stops listening.
 * When one of them changes, UpdateDetector picks a new radius. A new size comes in through
 * OnSizeChanged, which also sets the gravity of the whole physics world. Both paths end in
 * UpdateReaches, which turns the radius and the object's scale into the trigger's size and the
 * pull radii.
 */
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Tricks;
using Quillfen.Nelvora.Common.Common;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>
/// Pulls nearby items into the hole, and reports when they have been swallowed. Its object is scaled with the hole, and so is
/// the detector, a trigger with a radius of 1.
/// </summary>
public sealed partial class HoleGamePlayerPropsPullHandler(
    Transform center, Collider detector, PlayerTouchMovement playerMovement, IHoleGameItemsView itemsView) : Component, IEachStep
{
    /// <summary>
    /// RimReach is added to the object's scale before the sum is multiplied by a radius, so its
    /// share grows with the radius: 0.1 at a radius of 0.5, but 0.3 at the magnet's 1.5.
    /// </summary>
    private const float DefaultMagnetRadiusMultiplier = 3, RimReach = 0.2f;

    private readonly Dictionary<HoleGameItemView, PullItemData> _inRangeItems = new(32);
    private readonly HashSet<int> _inRangeItemIndices = new(32);
    private readonly List<HoleGameItemView> _leavingItems = new(128);
    private readonly List<(float Bottom, HoleGameItemView Item)> _sunkItems = new(16);
    private readonly List<float> _cachedCornerAngles = new(16);
    private IHoleGameBoosterController _boosterController = null!;
    private IHoleGameConfiguration _configuration = null!;
    private IConfigDefaultsService _configDefaultsService = null!;
    private IHoleGamePowersItemsController _powersItemsController = null!;
    private HoleGameLevelState? _levelState;
    private BindableProperty<bool>? _reverseMagnetProperty;
    private HoleGameItemView? _holeCoveredItem;
    private Vector3 _cachedCenterPosition;
    private int _currentHoleSize;
    private bool _ignoreLargeItems = true, _isPlayerInTheCorner, _isReverseMagnetActive;
    private float _holeRadius, _pullStrength, _downwardFunnelRadius, _detectorRadius, _superBoosterGravityFactor = 4;
    private float _magnetRadiusMultiplier = DefaultMagnetRadiusMultiplier, _magnetPullItemsRadius;
    private float _reverseMagnetPullStrength = 3, _reverseMagnetItemsRadius = 1.5f, _reverseMagnetRadiusMultiplier = 1.5f;

    /// <summary>An item whose top is lower has been swallowed.</summary>
    private const float DisappearHeight = -0.5f;
    public float PullStrengthBase { get; init; } = 30;
    public float PullStrengthSizeMultiplier { get; init; } = 1.025f;
    public float MinPullDistance { get; init; } = 0.4f;
    public float GlobalGravityBase { get; init; } = -9.81f;
    public float GlobalGravitySizeMultiplier { get; init; } = 1.06f;
    public ForceMode PullForceMode { get; init; } = ForceMode.Acceleration;
    public float PullDetectionRadius { get; init; } = 0.5f;
    public float MagnetBoosterPullStrength { get; init; } = 100;
    public float MagnetMaxHeight { get; init; } = 2;
    public float MagnetMaxPullSpeed { get; init; } = 10;
    public float FunnelSuctionForce { get; init; } = 400;
    public float BaseDownwardFunnelRadius { get; init; } = 1;

    /// <summary>How the pull sets in over the time that an item is in range.</summary>
    public AnimationCurve ForceApplicationAnimationCurve { get; init; } = AnimationCurve.EaseInOut(0, 0, 0.3f, 1);

    /// <summary>
    /// These are the live collections behind read-only interfaces, not copies. They change as items
    /// come and go, and adding an item while a caller loops over one makes that loop throw.
    /// </summary>
    public IReadOnlyDictionary<HoleGameItemView, PullItemData> InRangeItems => _inRangeItems;
    public IReadOnlySet<int> InRangeItemIndices => _inRangeItemIndices;
    private bool IsMagnetOn => _levelState?.MagnetBoosterActive.Value == true;

    [Inject]
    public void Inject(
        IHoleGameBoosterController boosterController, IHoleGameConfiguration configuration, IConfigDefaultsService configDefaultsService,
        IHoleGamePowersItemsController powersItemsController) =>
        (_boosterController, _configuration, _configDefaultsService, _powersItemsController) =
        (boosterController, configuration, configDefaultsService, powersItemsController);

    public float GetMagnetRadius() => PullDetectionRadius * _magnetRadiusMultiplier;
    public float GetReverseMagnetRadius() => PullDetectionRadius * _reverseMagnetRadiusMultiplier;

    public void OnLevelStarted(HoleGameLevelState levelState)
    {
        _levelState = levelState;
        _pullStrength = PullStrengthBase;
        _ignoreLargeItems = _configDefaultsService.GetToggleWithDefaultValueTrue("ignore_large_items");
        // A factor below 1 would make things fall more slowly with the booster, so 1 is the least:
        // a configured 0.5 becomes 1.
        _superBoosterGravityFactor = MathF.Max(
            _configDefaultsService.GetClientDefault("super_booster_gravity_factor", _superBoosterGravityFactor),
            1);
        if (levelState.ActivePowers.TryGetValue(HoleGameItemPowerType.ReverseMagnet, out var reverse))
        {
            _reverseMagnetProperty = reverse;
            // Copied by hand, so that a power which is already on when the level starts counts
            // without a change.
            _isReverseMagnetActive = reverse.Value;
            reverse.OnValueChanged += OnReverseMagnetChanged;
        }
        _magnetRadiusMultiplier = _boosterController.GetBoosterValue(BoosterType.Magnet, "magnetSize", DefaultMagnetRadiusMultiplier);
        _reverseMagnetRadiusMultiplier = _powersItemsController.GetPowerValue("debuffItemRepelRadius", _reverseMagnetRadiusMultiplier);
        _reverseMagnetPullStrength = _powersItemsController.GetPowerValue("debuffItemRepelForce", _reverseMagnetPullStrength);
        levelState.MagnetBoosterActive.OnValueChanged += OnMagnetChanged;
        // Comes last because it reads the state, the flag and both multipliers set above.
        UpdateDetector();
    }

    public void OnLevelUnloaded()
    {
        if (_levelState != null)
            _levelState.MagnetBoosterActive.OnValueChanged -= OnMagnetChanged;
        // Uses the property kept at the start instead of looking the power up again, so the
        // handler comes off the same object that it was put on.
        if (_reverseMagnetProperty != null)
            _reverseMagnetProperty.OnValueChanged -= OnReverseMagnetChanged;
    }

    /// <summary>
    /// The size is an exponent. With the default values, size 5 gives a pull strength of about 33.9
    /// and a gravity of about -13.1, or -52.5 with a super booster factor of 4. The object must
    /// have its new scale before this call, because the funnel and the reaches are worked out from
    /// it.
    /// </summary>
    public void OnSizeChanged(float holeRadius, int size)
    {
        _holeRadius = holeRadius;
        _currentHoleSize = size;
        _pullStrength = PullStrengthBase * MathF.Pow(PullStrengthSizeMultiplier, size);
        _downwardFunnelRadius = BaseDownwardFunnelRadius * Transform.Scale.X;
        var faster = _levelState?.SuperBoosterActive == true ? _superBoosterGravityFactor : 1;
        GameHost.Current.Part<PhysicsWorld>().Gravity = Vector3.UnitY * (GlobalGravityBase * faster * MathF.Pow(GlobalGravitySizeMultiplier, size));
        UpdateReaches();
    }

    protected override void OnEnable()
    {
        detector.TriggerEnter += OnColliderEnter;
        detector.TriggerExit += OnColliderExit;
    }

    protected override void OnDisable()
    {
        detector.TriggerEnter -= OnColliderEnter;
        detector.TriggerExit -= OnColliderExit;
    }

    /// <summary>
    /// Gives null for a collider on another layer, so the caller must check.
    /// </summary>
    private static HoleGameItemView? ItemOf(Collider collider) =>
        collider.Layer == BoardLayers.HoleGameProp ? HoleGameItemView.Of(collider) : null;

    /// <summary>
    /// The argument isn't needed, since IsMagnetOn reads the property itself.
    /// </summary>
    private void OnMagnetChanged(bool isOn) => UpdateDetector();

    private void OnReverseMagnetChanged(bool isOn)
    {
        _isReverseMagnetActive = isOn;
        UpdateDetector();
    }

    /// <summary>
    /// Sets how far the hole reaches, which is further in a corner. The root is taken of twice the radius on purpose: it isn't the corner's diagonal.
    /// </summary>
    private void UpdateDetector()
    {
        // The first case that holds wins, so the magnet hides the reverse magnet, and both hide
        // the corner. With the default values the four radii are 1.5, 0.75, 1 and 0.5.
        _detectorRadius = IsMagnetOn ? GetMagnetRadius()
            : _isReverseMagnetActive ? GetReverseMagnetRadius()
            : _isPlayerInTheCorner ? MathF.Sqrt(2 * PullDetectionRadius)
            : PullDetectionRadius;
        UpdateReaches();
    }

    private void UpdateReaches()
    {
        var scale = Transform.Scale.X;
        // The height stays 1 whatever the size. At scale 2 and radius 0.5 the detector is scaled
        // to 1 across, and the pull radius below is 0.5 * 2.2 = 1.1.
        detector.Scale = new Vector3(_detectorRadius * scale, 1, _detectorRadius * scale);
        _magnetPullItemsRadius = _detectorRadius * (scale + RimReach);
        // Worked out from its own radius and not from _detectorRadius, so switching the magnet on
        // doesn't change it.
        _reverseMagnetItemsRadius = GetReverseMagnetRadius() * (scale + RimReach);
    }
}
