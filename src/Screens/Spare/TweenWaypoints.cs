/*
 * Builds one looping sequence at start that moves the object through the given places in order.
 * Enabling and disabling the component resumes and pauses that sequence.
 */
using Nelvora.Engine.Motion;

namespace Nelvora.Game.Screens.Moving;

/// <summary>Where to go next; at once, if it says so.</summary>
public sealed record Waypoint(Transform? waypointTM, bool isImmediate = false);

/// <summary>Walks from place to place, again and again.</summary>
public sealed class TweenWaypoints(params Waypoint[] _waypoints) : Component
{
    public float _speed = 10;
    public int _loops = -1;

    /// <summary>Off, the speed is the duration of each part.</summary>
    public bool _ConsistentSpeed = true;
    public LoopMode _loopType = LoopMode.Restart;

    private Sequence? _sequence;

    protected override void OnStart()
    {
        // A path needs two places, all present; otherwise no sequence is made, which SetPaused
        // allows for.
        if (_waypoints.Length < 2 || _waypoints.Any(waypoint => waypoint.waypointTM == null))
            return;
        Transform.Position = _waypoints[0].waypointTM!.Position;
        _sequence = Move.Sequence();
        for (var i = 1; i < _waypoints.Length; i++)
        {
            // Positions are read once, so a waypoint that moves later doesn't change the path.
            var (from, to) = (_waypoints[i - 1].waypointTM!.Position, _waypoints[i].waypointTM!.Position);
            // A distance of 50 at speed 10 takes 5 seconds; without consistent speed it takes 10,
            // like any other part.
            var seconds = _waypoints[i].isImmediate ? 0 : _ConsistentSpeed ? (to - from).Length() / _speed : _speed;
            _sequence.Append(Move.Value(() => from, place => Transform.Position = place, to, seconds, Mix.Of).Ease(Ease.Linear));
        }
        _sequence.Loop(_loops, _loopType).For(SceneObject);
    }

    protected override void OnEnable() => SetPaused(false);
    protected override void OnDisable() => SetPaused(true);

    private void SetPaused(bool isPaused)
    {
        if (_sequence != null)
            _sequence.IsPaused = isPaused;
    }
}
