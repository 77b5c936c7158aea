/*
 * Builds the hole from its parts and answers questions about its place, size and the items in its
 * range. The constructor makes the colliders, movement, pull handler, floor opening and camera,
 * then Assemble hangs them into one tree of scene objects. Services come later through Inject, and
 * the radius can't be worked out before that. PlayerTouchMovement moves _contentRoot, which
 * carries the visual and the collider holders, so what is drawn and what collides travel together.
 * The floor opening calls back into Fits, Topples and OnCaught to decide about bodies over the
 * hole.
 */
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Boosters;
using Nelvora.Game.HoleGame.Cameras;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Notes;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.HoleGame.Tricks;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>The hole: its parts, how they grow together, and how a level begins.</summary>
public sealed partial class HoleGamePlayerView : Component, IHoleGamePlayerView
{
    /// <summary>
    /// The radius at scale 1. The drawn shape, the pull detection and the camera target all start
    /// from it, so they stay in step when it changes.
    /// </summary>
    internal const float BaseHoleRadius = 1.63f;

    /// <summary>At the shore, a part of the hole is over the water. Otherwise, a round hole would never reach what lies in a corner.</summary>
    private const float BorderRadius = 1;

    /// <summary>
    /// The radius of the part that touches the ground. Since it is small, a hole at the shore doesn't touch a platform that is still on its way.
    /// </summary>
    private const float MiddleRadius = 0.3f;

    /// <summary>
    /// The root moves. Below it, the visual holder's scale sets the drawn size, and the colliders
    /// holder's scale sets the radius that meets the borders.
    /// </summary>
    private readonly SceneObject _contentRoot = new("root"), _visualHolder = new("visual"), _collidersHolder = new("colliders");
    private readonly SceneObject _streakItemSpawnLocation = new("streak items");
    private readonly BodyView _innerColliderRigidbody;
    private readonly Collider _innerCollider;
    private readonly HoleShape _shape = new(BaseHoleRadius);
    private readonly HoleFloorOpening _opening;
    private readonly HoleGamePlayerPropsPullHandler _playerPropsPullHandler;
    private readonly HoleGamePlayerXpGauge _xpGauge = new();
    private readonly HoleSizeLabel _levelText = new();
    private readonly CameraTarget _cameraTarget;
    /// <summary>
    /// The services are null until Inject has run, although their types don't say so.
    /// </summary>
    private IHoleGameConfigService _holeGameConfigService = null!;
    private IHoleGamePowersItemsController _powersItemsController = null!;
    private IHoleGameController _gameController = null!;
    private IHoleGameConfiguration _gameConfiguration = null!;
    private ISuperBoosterService _superBoosterService = null!;

    public HoleGamePlayerView(IHoleGameItemsView itemsView, BoardCamera camera)
    {
        // The joystick keeps this callback from the start, before any level exists; IsHoleNear
        // answers false until then.
        var (joystick, turned) = (new FloatingJoystick { HidesHole = place => IsHoleNear(place, camera) }, new SceneObject("turned"));
        // Notices props alone: the mask excludes each layer except theirs. As a trigger, it
        // reports them without pushing them.
        var detector = new Collider(new ColliderShape.Cylinder(1, 14), new Vector3(0, -1, 0))
        {
            IsTrigger = true,
            Layer = BoardLayers.Hole,
            ExcludeLayers = ~(1u << BoardLayers.HoleGameProp),
        };
        // The reverse of the detector: it excludes the props and leaves the other layers, such as
        // the ground.
        _innerCollider = new Collider(new ColliderShape.Sphere(MiddleRadius))
        {
            IsTrigger = true,
            Layer = BoardLayers.Hole,
            ExcludeLayers = 1u << BoardLayers.HoleGameProp,
        };
        _innerColliderRigidbody = new BodyView(body =>
        {
            // Kinematic, so that neither gravity nor a collision moves it. PlayerTouchMovement
            // puts it where the hole is.
            body.Kind = BodyKind.Kinematic;
            body.Add(detector, _innerCollider);
        });
        PlayerTouchMovement = new PlayerTouchMovement
        {
            Joystick = joystick,
            ContentRoot = _contentRoot.Transform,
            InnerColliderRigidbody = _innerColliderRigidbody,
            holeRotationHolder = turned.Transform,
            playerCollider = (BorderRadius, _collidersHolder.Transform),
        };
        // Needs the detector and PlayerTouchMovement, so both must exist before this line.
        _playerPropsPullHandler = new HoleGamePlayerPropsPullHandler(_visualHolder.Transform, detector, PlayerTouchMovement, itemsView)
        {
            PullDetectionRadius = BaseHoleRadius,
        };
        // Follows the visual holder, and asks this class which bodies may fall through.
        _opening = new HoleFloorOpening(_visualHolder.Transform, Fits, Topples, OnCaught);
        _cameraTarget = new CameraTarget(_visualHolder.Transform, BaseHoleRadius);
        // The target and the camera refer to each other: the camera follows the target's
        // transform, and the target receives the camera in the same statement.
        CameraFollow = _cameraTarget.Camera =
            new CameraFollow(camera, new SceneObject("camera target").With(_cameraTarget).Transform) { BaseZoom = FirstZoom, smoothSpeed = 7 };
        Assemble(joystick, turned);
        CreateScenarios(turned);
    }

    public PlayerTouchMovement PlayerTouchMovement { get; }
    public CameraFollow CameraFollow { get; }
    public SceneObject VisualHolder => _visualHolder;
    /// <summary>
    /// Read from the visual holder, which hangs below the moving root, so it includes the last move
    /// along the borders.
    /// </summary>
    public Vector3 PlayerPosition => _visualHolder.Transform.Position;
    public Vector3 StreakItemSpawnLocation => _streakItemSpawnLocation.Transform.Position;
    public IReadOnlySet<int> InRangeItemIndices => _playerPropsPullHandler.InRangeItemIndices;
    public IReadOnlyDictionary<HoleGameItemView, PullItemData> InRangeItems => _playerPropsPullHandler.InRangeItems;

    /// <summary>The radius at the hole's present level, without effects that make it smaller for a while.</summary>
    public float HoleRadius => GetHoleRadius(_levelState?.PlayerLevel.Value ?? 0);
    /// <summary>
    /// Multiplies the base radius by the table's factor for this level. It reads
    /// _gameConfiguration, so it must not be called before Inject.
    /// </summary>
    public float GetHoleRadius(int size) => BaseHoleRadius * ScaleTable.GetScaleMultiplierGeneric(_gameConfiguration.ScaleUpMultiplier, size);
    public HoleCover? FindCover(int? preferredIndex = null) => _playerPropsPullHandler.FindCover(preferredIndex);
    public void SetJoystickActive(bool active) => PlayerTouchMovement.SetJoystickVisualActive(active);
    /// <summary>
    /// Takes a way to go, not a place. Vector3.Zero doesn't move the hole to the origin, but just
    /// pushes it out of borders that it overlaps.
    /// </summary>
    public void SetPlayerPosition(Vector3 movement) => PlayerTouchMovement.SetPlayerPosition(movement);

    [Inject]
    public void Inject(
        IHoleGameConfigService holeGameConfigService, IHoleGamePowersItemsController powersItemsController, IHoleGameController gameController,
        IHoleGameConfiguration gameConfiguration, ISuperBoosterService superBoosterService)
    {
        _holeGameConfigService = holeGameConfigService;
        _powersItemsController = powersItemsController;
        _gameController = gameController;
        _gameConfiguration = gameConfiguration;
        _superBoosterService = superBoosterService;
    }

    private static SceneObject Holder(Component component, string name)
    {
        var holder = new SceneObject(name);
        holder.Add(component);
        return holder;
    }

    /// <summary>Puts something in front of the board.</summary>
    private static SceneObject OnGlass(SceneObject thing)
    {
        // Assemble casts this object's transform to RectTransform, so it must be created with one.
        var glass = new SceneObject("glass", new RectTransform { Stays = true });
        glass.Add(new Canvas());
        return glass.Add(thing);
    }

    private bool IsHoleNear(Vector2 screen, BoardCamera camera)
    {
        // Without a level there is no hole to hide, and no level from which to take its radius.
        if (_levelState == null)
            return false;
        var middle = camera.ToScreen(PlayerPosition);
        // Projects a point one radius to the side to learn the radius on the screen. If the middle
        // is at x = 500 and that point at x = 600, places less than 150 away count as near.
        return Vector2.Distance(screen, middle) < 1.5f * (camera.ToScreen(PlayerPosition + Vector3.UnitX * HoleRadius).X - middle.X);
    }

    /// <summary>
    /// Null for a body whose tag isn't a scene object, or whose object holds no item. Fits and
    /// Topples then answer false, and OnCaught does nothing.
    /// </summary>
    private static HoleGameItemView? ItemOf(Body body) => (body.Tag as SceneObject)?.Get<HoleGameItemView>();

    private bool Fits(Body body) => ItemOf(body) is { } item && _playerPropsPullHandler.CanItemFitThroughHole(item);

    private bool Topples(Body body) => ItemOf(body) is { } item && _playerPropsPullHandler.SeemsOverHole(item);

    private void OnCaught(Body body)
    {
        // An item that has already left the picture, or one too light for a hole of this radius,
        // falls without the extra show of weight.
        if (ItemOf(body) is { HasLeftPicture: false } item && HeavyFall.IsHeavy(item, HoleRadius))
            SceneObject.Add(new HeavyFall(item, _visualHolder.Transform, HoleRadius, ShowWeight));
    }

    /// <summary>Puts the parts together. The joystick comes before what looks for it, and the hole's parts before what reads them.</summary>
    private void Assemble(FloatingJoystick joystick, SceneObject turned)
    {
        var glass = OnGlass(joystick.SceneObject);
        // Given here, so the joystick's places are measured on this canvas.
        PlayerTouchMovement.canvasRectTransform = (RectTransform)glass.Transform;
        // 1.63 * 2.2 is about 3.59 units ahead of the middle at scale 1. As a child of the visual
        // holder, the place moves outwards when the hole grows.
        _streakItemSpawnLocation.Transform.LocalPosition = new Vector3(0, 0, BaseHoleRadius * 2.2f);
        _visualHolder.Add(turned).Add(_streakItemSpawnLocation);
        _visualHolder.Add(_shape);
        _visualHolder.Add(_xpGauge);
        _collidersHolder.Add(_playerPropsPullHandler);
        _collidersHolder.Add(_opening);
        _contentRoot.Add(_visualHolder).Add(_collidersHolder);
        _contentRoot.Add(PlayerTouchMovement);
        var hole = new SceneObject("hole");
        // The inner collider's body stands beside the root, not below it. SetPlayerPosition moves
        // it through the physics with MovePosition; as a child, it would be carried along a second
        // time.
        hole.Add(glass).Add(Holder(_innerColliderRigidbody, "inner collider")).Add(_contentRoot);
        hole.Add(_cameraTarget.SceneObject).Add(Holder(CameraFollow, "camera"));
        // In front of the joystick, and placed after the camera.
        hole.Add(OnGlass(_levelText.SceneObject));
        // Makes this view a component of the finished tree. OnCaught adds its HeavyFall to that
        // same object.
        hole.With(this);
    }
}
