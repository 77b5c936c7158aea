/*
 * Flies one bee as a small state machine that EachStep advances. Initialize parks it hidden in the
 * hive, and Activate hands it a target and lets it fly out; only then do steps and touches have an
 * effect. From FlyOut it goes over to Attack, and a touch throws it into KnockBack, from which it
 * returns to Attack or to a path it had not finished. In Attack it may also search for a way and
 * change to FollowPath. A win, a loss or a hazard ends the flight by clearing _isActive.
 */
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Utilities;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

public enum AttackerState
{
    /// <summary>
    /// Also used later, to reach the end of a way that stops short of the piggy.
    /// </summary>
    FlyOut = 0,
    Attack = 1,
    /// <summary>
    /// Flies from waypoint to waypoint, without looking out for obstacles itself.
    /// </summary>
    FollowPath = 2,
    /// <summary>
    /// Lasts until the speed falls below the threshold in the config.
    /// </summary>
    KnockBack = 3,
    Die = 4,
}

/// <summary>
/// A bee. It leaves its hive and flies at its piggy. When it hits something, it bounces off and tries again a little further round.
/// </summary>
public sealed partial class SaveThePiggyAttackerView : GameView, IEachStep
{
    private const float Radius = 0.32f, FlyoutDistance = 4, FlyoutHeight = 1;
    /// <summary>
    /// How far the aim moves along the piggy's boundary after a bounce; the sign of _orbitDirection
    /// gives the sense of rotation.
    /// </summary>
    private const int OrbitStep = 3;
    private const FlatLayers Obstacles = FlatLayers.DrawBlocker;

    /// <summary>
    /// Kinematic while the bee waits; Activate makes it dynamic, so that it can be pushed and
    /// stopped by others.
    /// </summary>
    private readonly FlatBody _body = new() { Kind = BodyKind.Kinematic, GravityScale = 0, KeepsUpright = true, Density = 0.6f, Friction = 0.1f };
    /// <summary>
    /// Survives a knockback: if it still holds places, the bee goes on with its path instead of
    /// attacking directly.
    /// </summary>
    private readonly Queue<Vector2> _waypointQueue = [];
    private readonly AttackerSteering _steering = new();
    private FlatWorld _world = null!;
    /// <summary>
    /// Null until Activate. The uses with "!" rely on _isActive or _isDying, which become true only
    /// after the target is set.
    /// </summary>
    private SaveThePiggyPiggyView? _target;
    private SaveThePiggyAttackerConfig _config = null!;
    private AttackerState _state;
    private Vector2 _moveTarget, _knockbackDir;
    private float _flyOutStuckTimer, _orbitStuckTimer, _rerouteInterval, _rerouteTimer, _recalcTimer;
    private int _orbitDirection, _rerouteBudget;
    private bool _isActive, _isDying, _hasTriggeredLose, _isPlayingAttackScenario, _mirrored, _canReroute;

    public Vector2 Place => _body.Place;

    private static float StepSeconds => GameHost.Current.StepSeconds;

    /// <summary>The bee waits in its hive, and is invisible.</summary>
    public void Initialize(int hiveIndex, int index, AttackerData data, Vector2 spawn)
    {
        SceneObject.Name = $"Attacker_{hiveIndex}_{index}";
        _mirrored = data.Mirrored;
        _body.Place = spawn;
        _body.Layer = FlatLayers.DrawBlocker;
        SceneObject.Active = false;
        // Signals that come before Activate or after the bee's end have no effect, because GiveUp
        // asks for _isActive.
        Listen<SaveThePiggyWinSignal>((ISignal _) => GiveUp(_flyHomeScenario));
        Listen<SaveThePiggyLoseSignal>((ISignal _) => GiveUp(_laughScenario));
    }

    /// <param name="target">Its piggy.</param>
    /// <param name="config">How it flies.</param>
    /// <param name="canReroute">If true, the bee sometimes looks for a way around.</param>
    public void Activate(SaveThePiggyPiggyView target, SaveThePiggyAttackerConfig config, bool canReroute)
    {
        _target = target;
        _config = config;
        _isActive = true;
        _state = AttackerState.FlyOut;
        SceneObject.Active = true;
        _body.Layer = FlatLayers.Attacker;
        _body.Kind = BodyKind.Dynamic;
        var (place, random) = (_body.Place, GameRandom.Shared);
        var reach = random.Range(0, FlyoutDistance);
        // The hole is on the hive's left, or on its right if mirrored, so the bee leaves by that
        // side, up to 4 units away and 1 up or down.
        _moveTarget = place + new Vector2(_mirrored ? reach : -reach, random.Range(-FlyoutHeight, FlyoutHeight));
        // Starts with the final direction, so the bee does not first have to turn out of its
        // default heading.
        _steering.Heading = AttackerSteering.DirectionOf(_moveTarget - place);
        _orbitDirection = random.Value < 0.5f ? -OrbitStep : OrbitStep;
        _rerouteBudget = config.PathfindRerouteCount;
        // Spreads the searches over the stage: 30 seconds and 3 searches give one every 10
        // seconds. With a count of 0, no search is ever due.
        _rerouteInterval = _rerouteBudget > 0 ? config.StageDuration / _rerouteBudget : float.MaxValue;
        _canReroute = canReroute;
        // Sets the timer ahead so that the first search comes sooner or later than a full
        // interval. With an interval of 10, a duration of 30 and a delay of 0.1, it starts at 7,
        // and the search is due after 3 seconds of attacking.
        _rerouteTimer = canReroute ? _rerouteInterval - config.StageDuration * config.PathfindFirstRerouteDelay : 0;
        _flyRegularScenario.ExecuteSafe();
    }

    /// <summary>
    /// Clearing the waypoints and the attack scenario leaves nothing that would carry on; the
    /// signal for the end of the attack goes out here too, if one was running.
    /// </summary>
    public void StopAttack()
    {
        _isActive = false;
        _waypointQueue.Clear();
        if (_body.IsActiveAndEnabled)
            _body.Velocity = Vector2.Zero;
        SetAttackScenario(false);
    }

    public void EachStep()
    {
        if (!_isActive || _target == null)
            return;
        // Read before steering overwrites the velocity, so the speed is what the physics left of
        // the last step.
        var (place, speed) = (_body.Place, _body.Velocity.Length());
        switch (_state)
        {
            case AttackerState.FlyOut: FlyOut(place, speed); break;
            case AttackerState.Attack:
                // May change the state and _moveTarget; a new _moveTarget already counts for the
                // Steer below.
                TickReroute(place);
                Steer(place, _moveTarget, avoidsObstacles: true);
                break;
            case AttackerState.FollowPath: FollowPath(place); break;
            case AttackerState.KnockBack: BeKnockedBack(speed); break;
            case AttackerState.Die: break;
        }
    }

    protected override void OnWake()
    {
        _world = SceneObject.GetInParents<FlatWorld>()!;
        // Bees pass through each other, so a swarm does not jam in front of the hive.
        _world.IgnoreLayers(FlatLayers.Attacker, FlatLayers.Attacker);
        _body.AddCircle(Radius);
        _body.Touched += OnTouched;
        _body.Entered += OnEntered;
    }

    private void FlyOut(Vector2 place, float speed)
    {
        Steer(place, _moveTarget, avoidsObstacles: true);
        // A bee pressed against something is slowed by it, though Steer demands full speed each
        // step. One fast step sets the timer back to 0, so only an unbroken halt counts.
        _flyOutStuckTimer = speed < _config.FlyOutStuckSpeedThreshold ? _flyOutStuckTimer + StepSeconds : 0;
        if (Vector2.Distance(place, _moveTarget) < _config.ArrivalThreshold || _flyOutStuckTimer >= _config.FlyOutMaxStuckTime)
            EnterAttack(_target!.GetClosestBoundaryPosition(place));
    }

    private void FollowPath(Vector2 place)
    {
        // Takes off several places at once if they lie close together, so the bee does not turn
        // back for one it has already reached.
        while (_waypointQueue.TryPeek(out var next) && Vector2.Distance(place, next) < _config.ArrivalThreshold)
            _waypointQueue.Dequeue();
        _recalcTimer += StepSeconds;
        if (_waypointQueue.Count == 0 || _recalcTimer >= _config.PathfindRecalculateInterval)
        {
            _recalcTimer = 0;
            // If the new search finds nothing, the rest of the old way stays valid.
            if (FindWay(place) is { Count: > 0 } way)
                Follow(way);
        }
        // The way already leads around the obstacles, and avoiding them a second time could push
        // the bee off it.
        if (_waypointQueue.TryPeek(out var goal))
            Steer(place, goal, avoidsObstacles: false);
        else
            EnterAttack(_target!.GetClosestBoundaryPosition(place));
    }

    private void BeKnockedBack(float speed)
    {
        // Keeps the direction of the push and takes over only the speed that is left, so the bee
        // flies back in a straight line and slows down.
        _body.Velocity = _knockbackDir * speed;
        if (speed >= _config.KnockbackSpeedThreshold)
            return;
        _orbitStuckTimer += StepSeconds;
        if (_orbitStuckTimer >= _config.FlyOutMaxStuckTime)
        {
            _orbitDirection = -_orbitDirection;
            _orbitStuckTimer = 0;
        }
        // Counts from the last aim and not from the bee's place, so repeated bounces move the aim
        // step by step around the piggy.
        EnterAttackFromKnockback(_target!.GetAdjacentBoundaryPosition(_moveTarget, _orbitDirection));
    }

    /// <summary>A bee that was flying around an obstacle continues on that path.</summary>
    private void EnterAttackFromKnockback(Vector2 aim)
    {
        // Continues from the flight backwards, so the bee swings round in a curve instead of
        // snapping to its new aim.
        _steering.Heading = AttackerSteering.DirectionOf(_body.Velocity);
        if (_waypointQueue.Count == 0)
        {
            EnterAttack(aim);
            return;
        }
        _state = AttackerState.FollowPath;
        SetAttackScenario(false);
    }

    private void EnterAttack(Vector2 aim)
    {
        _state = AttackerState.Attack;
        _moveTarget = aim;
        SetAttackScenario(true);
    }

    /// <summary>An attacker that finds no way flies to the nearest place it can reach, and searches again from there.</summary>
    private void TickReroute(Vector2 place)
    {
        if (!_canReroute)
            return;
        _rerouteTimer += StepSeconds;
        if (_rerouteBudget < 1 || _rerouteTimer < _rerouteInterval)
            return;
        // Reset before the search, so a failed one also waits a full interval before the next.
        _rerouteTimer = 0;
        if (FindWay(place) is not { Count: > 0 } way)
            return;
        // An end within two cells of the piggy counts as arriving; with cells of 0.5, that is a
        // distance of 1. Only such a way uses up the budget.
        if (Vector2.Distance(way[^1], _target!.Position) <= 2 * _config.PathfindGridCellSize)
        {
            _rerouteBudget--;
            Follow(way);
            _state = AttackerState.FollowPath;
        }
        else
        {
            // FlyOut brings the bee there and then back to Attack, where the timer runs on towards
            // the next search.
            _moveTarget = way[^1];
            _state = AttackerState.FlyOut;
        }
        SetAttackScenario(false);
    }

    /// <summary>
    /// The result is a list that all searches share, so it must be used or copied before anyone
    /// searches again.
    /// </summary>
    private List<Vector2> FindWay(Vector2 place) =>
        SaveThePiggyPathfinder.FindPath(place, _target!.Position, _world, Obstacles, _config.PathfindGridCellSize, _config.GameCamera);

    private void Follow(List<Vector2> way)
    {
        _waypointQueue.Clear();
        way.ForEach(_waypointQueue.Enqueue);
    }

    private void Steer(Vector2 place, Vector2 goal, bool avoidsObstacles)
    {
        _steering.Turn(place, goal, avoidsObstacles ? _world : null, Obstacles, _config, StepSeconds);
        // Replaces the whole velocity, so a push would be lost in the next step unless the state
        // is KnockBack. Must come before Face, which reads it.
        _body.Velocity = _steering.Heading * _config.Speed;
        Face(place);
    }

    private void EnterKnockback()
    {
        _state = AttackerState.KnockBack;
        // Points away from the piggy even if a line was hit, so the bee gains room for its next
        // run.
        _knockbackDir = AttackerSteering.DirectionOf(_body.Place - _target!.Position);
        _body.Push(_knockbackDir * _config.KnockbackForce);
        SetAttackScenario(false);
    }

    private void SetAttackScenario(bool isAttack)
    {
        // Sends the signal only on a change, so for one bee true and false alternate.
        if (isAttack == _isPlayingAttackScenario)
            return;
        _isPlayingAttackScenario = isAttack;
        SignalBus.Get<SaveThePiggyAttackerNearPiggySignal>().Invoke(isAttack);
        // A dying bee still reports the end of its attack, but its evaporation must not be
        // replaced by a flying scenario.
        if (!_isDying)
            (isAttack ? _flyAttackScenario : _flyRegularScenario).ExecuteSafe();
    }

    private void OnTouched(FlatBody other)
    {
        // One that has just flown into water or fire still stings.
        if (!_isActive && !_isDying)
            return;
        switch (other.SceneObject.Tag)
        {
            case FlatTags.Player:
                EnterKnockback();
                Sting(other.SceneObject.GetInParents<SaveThePiggyPiggyView>());
                break;
            // A dying bee does not bump, as that scenario ends with the angry face.
            case FlatTags.Blocker when _isActive:
                EnterKnockback();
                _bumpScenario.ExecuteSafe();
                break;
        }
    }

    private void OnEntered(FlatBody other)
    {
        if (other.SceneObject.Tag == FlatTags.Hazard)
            DieAsync().Forget();
    }

    private void Sting(SaveThePiggyPiggyView? piggy)
    {
        // A bee reports the loss once, however often it touches the piggy afterwards.
        if (_hasTriggeredLose)
            return;
        _hasTriggeredLose = true;
        piggy?.TriggerLoseAnimation(LoseReason.AttackerHit);
        SignalBus.Get<SaveThePiggyPiggyCollisionSignal>().Invoke(LoseReason.AttackerHit);
    }

    /// <summary>Ends the attack when nothing is left to do; the scenario shows the attacker's reaction.</summary>
    private void GiveUp(ScenarioBase scenario)
    {
        if (!_isActive)
            return;
        StopAttack();
        scenario.ExecuteSafe();
    }

    private async Task DieAsync()
    {
        // A second hazard, or one touched after giving up, changes nothing.
        if (!_isActive || _isDying)
            return;
        // Must be set before SetAttackScenario, which would otherwise start the regular flight.
        _isDying = true;
        _isActive = false;
        _body.Velocity = Vector2.Zero;
        SetAttackScenario(false);
        await _evaporateScenario.ExecuteScenarioWithToken(Token);
        // The stage may have been left while the scenario was running.
        if (this.Alive())
            SceneObject.Active = false;
    }
}
