using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.Levels;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Presents fall into the hole, one after the other. Until the clock runs they hang in the air around it.</summary>
public sealed class PresentRing : Component, IEachFrame
{
    private const float FromRim = 2.1f, Nearer = 3.5f, HalfHeight = 0.8f, Bob = 0.2f, BobsPerSecond = 0.9f;
    private const float ArrivalSeconds = 0.4f, JumpSeconds = 0.07f;

    private readonly record struct Guest(HoleGameItemView View, Vector3 From, Vector3 Way);

    private readonly HoleGameLevelView _level;
    private readonly ITimeBaseLevelTimerController _timer;
    private readonly List<Guest> _waiting;
    private readonly Vector3 _start;
    private float _age, _untilJump;

    public PresentRing(HoleGameLevelView level, ITimeBaseLevelTimerController timer, IReadOnlyList<HoleGameItemView> presents)
    {
        (_level, _timer, _start) = (level, timer, level.PlayerView.PlayerPosition);
        _waiting = [.. presents.Select((view, i) => new Guest(view, view.Transform.Position, WayTo(i, presents.Count)))];
        // The presents don't collide with anything on the board.
        foreach (var view in presents)
        {
            (view.Body.Kind, view.Body.DetectCollisions) = (BodyKind.Kinematic, false);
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
        foreach (var (view, from, way) in _waiting)
            view.Body.MovePosition(Vector3.Lerp(from + _level.PlayerView.PlayerPosition - _start, PlaceAt(way), arrived));
    }

    /// <summary>Nearer to the viewer than all that stands there.</summary>
    private Vector3 PlaceAt(Vector3 way)
    {
        var hole = _level.PlayerView;
        var place = hole.PlayerPosition + way * (hole.HoleRadius + FromRim) + Vector3.UnitY * (Bob * MathF.Sin(_age * BobsPerSecond * MathF.Tau + way.X) - HalfHeight);
        return place + Vector3.Normalize(_level.Camera.Position - place) * Nearer;
    }
}
