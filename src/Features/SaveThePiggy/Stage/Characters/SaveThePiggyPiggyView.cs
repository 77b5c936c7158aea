/*
 * Holds the piggy's physical body, notices when it leaves the view, and plays the scenario that
 * fits its state. Initialize comes first: it places the body, puts it on the layer that blocks
 * drawing and begins to listen to signals. The attack signal then makes the body dynamic, and from
 * then on EachStep checks it against the camera's view. Signals about near attackers switch
 * between idle and worried scenarios until a win or a loss sets _isGameOver, while _isAlive lets a
 * single lose animation run.
 */
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

/// <summary>The piggy that the player protects. It stands still while a line is drawn; afterwards it can be pushed, fall and be hurt.</summary>
public sealed partial class SaveThePiggyPiggyView : GameView, IEachStep
{
    /// <summary>
    /// One point for every ten degrees. GetAdjacentBoundaryPosition adds this count before it takes
    /// the remainder, so one step back from point 0 gives (0 - 1 + 36) % 36 = 35 and not a negative
    /// index.
    /// </summary>
    private const int BoundaryPointCount = 36;
    private const float Radius = 1, Nearly = 0.9f, OutOfSight = 0.1f;

    private readonly Listeners _signals = new();
    private readonly FlatBody _body = new() { Kind = BodyKind.Kinematic, Density = 1.2f, Friction = 0.6f, KeepsUpright = true };
    private readonly Vector2[] _boundaryPoints = new Vector2[BoundaryPointCount];
    private SaveThePiggyStageCamera? _gameCamera;
    private FlatLayers _originalLayer;
    private int _nearAttackerCount;
    private bool _isAlive = true, _isGameOver, _isWorried;

    public Vector2 Position => _body.Place;

    /// <summary>True if the piggy fell into water, false for fire.</summary>
    public bool IsWet { get; set; }

    public void Initialize(int index, CharacterData? data, SaveThePiggyStageCamera gameCamera)
    {
        if (data == null)
        {
            Log.Warning("[SaveThePiggyPiggyView] Initialize called with null data!");
            return;
        }
        _gameCamera = gameCamera;
        SceneObject.Name = $"Piggy_{index}";
        _body.Place = data.Position;
        GenerateBoundaryPoints();
        _originalLayer = _body.Layer;
        // On this layer the piggy is hit by the drawing view's overlap tests and line casts, so
        // points on it are refused. The layer must be saved before this, since ActivatePhysics
        // puts it back.
        _body.Layer = FlatLayers.DrawBlocker;
        _signals.Listen<SaveThePiggyAttackStartedSignal>(ActivatePhysics);
        _signals.Listen<SaveThePiggyAttackerNearPiggySignal>(OnAttackerNear);
        _signals.Listen<SaveThePiggyLoseSignal>((ISignal _) => OnLose());
        _signals.Listen<SaveThePiggyWinSignal>((ISignal _) => OnWin());
        _idleScenario.ExecuteSafe();
    }

    public void Deinitialize() => _signals.End();

    /// <summary>The place on its skin that lies nearest.</summary>
    public Vector2 GetClosestBoundaryPosition(Vector2 worldPoint) => Position + _boundaryPoints[FindClosest(worldPoint)];

    /// <summary>Returns the place that is this many steps of ten degrees further around the piggy.</summary>
    public Vector2 GetAdjacentBoundaryPosition(Vector2 worldPoint, int direction) =>
        Position + _boundaryPoints[(FindClosest(worldPoint) + direction + BoundaryPointCount) % BoundaryPointCount];

    /// <summary>Runs only once.</summary>
    public void TriggerLoseAnimation(LoseReason reason)
    {
        if (!_isAlive)
            return;
        _isAlive = false;
        PlayLoseAnimationAsync(reason).Forget();
    }

    public void EachStep()
    {
        if (!_isAlive || _gameCamera == null || _body.Kind != BodyKind.Dynamic)
            return;
        var place = _gameCamera.ToViewport(Position);
        // The viewport runs from 0 to 1, and a tenth more is allowed beyond each edge: X = 1.05
        // still counts as inside, X = 1.2 is lost.
        if (place is { X: >= -OutOfSight and <= 1 + OutOfSight, Y: >= -OutOfSight and <= 1 + OutOfSight })
            return;
        SignalBus.Get<SaveThePiggyPiggyCollisionSignal>().Invoke(LoseReason.OutOfBounds);
        // Clears _isAlive, so the next step returns early and the signal isn't sent again.
        TriggerLoseAnimation(LoseReason.OutOfBounds);
    }

    protected override void OnWake()
    {
        SceneObject.Tag = FlatTags.Player;
        _body.AddCircle(Radius);
        AtEnd(_signals.End);
    }

    private void ActivatePhysics()
    {
        _body.Layer = _originalLayer;
        _body.Kind = BodyKind.Dynamic;
    }

    /// <summary>Counts all bees, from every hive.</summary>
    private void OnAttackerNear(bool isNear)
    {
        if (_isGameOver)
            return;
        // With two bees near and one leaving, the count is 1 and the piggy stays worried. Only a
        // change between none and some gets past the next check, so further bees don't start the
        // scenario anew.
        _nearAttackerCount = Math.Max(0, _nearAttackerCount + (isNear ? 1 : -1));
        if (_nearAttackerCount > 0 == _isWorried)
            return;
        _isWorried = _nearAttackerCount > 0;
        (_isWorried ? _worriedScenario.PickOne() : _idleScenario).ExecuteSafe();
    }

    private void OnLose() => _isGameOver = true;

    private void OnWin()
    {
        // The cast for the roof uses a circle of 0.9 of the radius, so that a line which merely
        // touches the piggy's side isn't taken for a roof. Without a FlatWorld above it in the
        // scene, there is no roof.
        _isGameOver = true;
        (IsBelowRoof() ? _winBelowRoofScenario : _winScenario.PickOne()).ExecuteSafe();
    }

    /// <summary>True if the piggy would leap through what the player has drawn above it.</summary>
    private bool IsBelowRoof() =>
        SceneObject.GetInParents<FlatWorld>()
            ?.CircleCast(Position, Position + Leap * StageArt.Scale * Vector2.UnitY, Nearly * Radius, FlatLayers.DrawBlocker) == true;

    private async Task PlayLoseAnimationAsync(LoseReason reason)
    {
        if (reason is LoseReason.OutOfBounds or LoseReason.HazardContact)
        {
            // Keeps the piggy where it was lost; a dynamic body would go on falling during the
            // animation.
            _body.Kind = BodyKind.Kinematic;
            _body.Velocity = Vector2.Zero;
        }
        // The sting plays to its end before the dying scenario is picked.
        if (reason == LoseReason.AttackerHit)
            await _stungScenario.ExecuteScenarioWithToken(Token);
        var scenario = reason switch
        {
            LoseReason.AttackerHit => _dieScenario.PickOne(),
            LoseReason.HazardContact => IsWet ? _dieWetScenario : _dieEvaporateScenario,
            LoseReason.BlockerHit => _dieHazardScenario,
            LoseReason.OutOfBounds => _dieOutOfBoundsScenario,
        };
        if (scenario != null)
            await scenario.ExecuteScenarioWithToken(Token);
    }

    /// <summary>
    /// The points are offsets from the body's centre, so they stay valid when it moves. Point 0
    /// lies to the right and point 9, at 90 degrees, at (0, 1).
    /// </summary>
    private void GenerateBoundaryPoints()
    {
        for (var i = 0; i < BoundaryPointCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / BoundaryPointCount);
            _boundaryPoints[i] = new Vector2(cos, sin) * Radius;
        }
    }

    private int FindClosest(Vector2 worldPoint)
    {
        var (closest, least) = (0, float.MaxValue);
        for (var i = 0; i < BoundaryPointCount; i++)
        {
            // Squared lengths are enough to compare distances. Of two equally near points, the one
            // with the lower index wins.
            var distance = (worldPoint - Position - _boundaryPoints[i]).LengthSquared();
            if (distance < least)
            {
                closest = i;
                least = distance;
            }
        }
        return closest;
    }
}
