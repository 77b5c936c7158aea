using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.Levels;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>
/// Presents fall into the hole, one after the other. Until the clock runs they hang in the air around it, and each in turn makes a leap towards it.
/// </summary>
public sealed class PresentRing : Component, IEachFrame
{
    private const float FromRim = 2.1f, Nearer = 3.5f, HalfHeight = 0.8f, Bob = 0.2f, BobsPerSecond = 0.9f;
    private const float ArrivalSeconds = 0.4f, JumpSeconds = 0.07f;
    private const float LeapHeight = 0.9f, LeapSeconds = 0.45f, BetweenRounds = 0.8f;

    private readonly record struct Guest(HoleGameItemView View, Vector3 From, Vector3 Way, int Turn);

    private readonly HoleGameLevelView _level;
    private readonly ITimeBaseLevelTimerController _timer;
    private readonly List<Guest> _waiting;
    private readonly Vector3 _start;
    private readonly float _roundSeconds;
    private float _age, _untilJump;

    public PresentRing(HoleGameLevelView level, ITimeBaseLevelTimerController timer, IReadOnlyList<HoleGameItemView> presents)
    {
        _level = level;
        _timer = timer;
        _start = level.PlayerView.PlayerPosition;
        _waiting = [.. presents.Select((view, i) => new Guest(view, view.Transform.Position, WayTo(i, presents.Count), i))];
        _roundSeconds = presents.Count * LeapSeconds + BetweenRounds;
        // The presents don't collide with anything on the board.
        foreach (var view in presents)
        {
            view.Body.Kind = BodyKind.Kinematic;
            view.Body.DetectCollisions = false;
            level.ItemsView.SetItemFlightExempt(view.ItemIndex, true);
        }
    }

    public bool IsJumpingIn => !IsDestroyed && _timer.IsTimerActive.Value && _waiting.Count > 0;

    /// <summary>The way from the middle to one of the presents in the ring; the first one is behind the middle.</summary>
    public static Vector3 WayTo(int index, int count)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * index / count);
        return new Vector3(sin, 0, cos);
    }

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.Delta;
        _untilJump -= seconds;
        if (IsJumpingIn && _untilJump <= 0)
        {
            _level.ItemsView.CallIntoHole(_waiting[0].View.ItemIndex);
            _waiting.RemoveAt(0);
            _untilJump = JumpSeconds;
        }
        if (!IsJumpingIn)
            _age += seconds;
        var arrived = Ease.OutBack.At(MathF.Min(_age / ArrivalSeconds, 1));
        foreach (var (view, from, way, turn) in _waiting)
            view.Body.MovePosition(Vector3.Lerp(from + _level.PlayerView.PlayerPosition - _start, PlaceAt(way, LeapOf(turn)), arrived));
    }

    /// <returns>From 0 to 1, which is the highest point.</returns>
    private float LeapOf(int turn)
    {
        var time = ((_age - ArrivalSeconds) % _roundSeconds - turn * LeapSeconds) / LeapSeconds;
        return time is > 0 and < 1 ? MathF.Sin(time * MathF.PI) : 0;
    }

    /// <summary>Nearer to the viewer than all that stands there.</summary>
    private Vector3 PlaceAt(Vector3 way, float leap)
    {
        var hole = _level.PlayerView;
        var place = hole.PlayerPosition
            + way * (hole.HoleRadius + FromRim * (1 - leap / 2))
            + Vector3.UnitY * (LeapHeight * leap + Bob * MathF.Sin(_age * BobsPerSecond * MathF.Tau + way.X) - HalfHeight);
        return place + Vector3.Normalize(_level.Camera.Position - place) * Nearer;
    }
}
