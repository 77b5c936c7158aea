using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Physics;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Items;

namespace Nelvora.Features.WinStreaks.Presents;

/// <summary>Presents hang in the air around the hole and go with it. Once play has begun they jump in, one after the other.</summary>
public sealed class PresentRing : Component, IEachFrame
{
    private const float FromRim = 1.7f, Height = 0.7f, Bob = 0.2f, BobsPerSecond = 0.9f;
    private const float ArrivalSeconds = 0.45f, JumpSeconds = 0.32f;

    private readonly record struct Guest(HoleGameItemView View, Vector3 From, float Angle);

    private readonly HoleGameLevelView _level;
    private readonly List<Guest> _waiting;
    private float _age, _untilJump = ArrivalSeconds;

    public PresentRing(HoleGameLevelView level, IReadOnlyList<HoleGameItemView> presents)
    {
        _level = level;
        _waiting = [.. presents.Select((view, i) => new Guest(view, view.Transform.Position, MathF.Tau * i / presents.Count))];
        // Nothing on the board touches them.
        foreach (var view in presents)
        {
            (view.Body.Kind, view.Body.DetectCollisions) = (BodyKind.Kinematic, false);
            level.ItemsView.SetItemFlightExempt(view.ItemIndex, true);
        }
    }

    public bool HasBegun { get; set; }

    public void EachFrame()
    {
        var seconds = GameHost.Current.Clock.Delta;
        _age += seconds;
        _untilJump -= seconds;
        if (HasBegun && _untilJump <= 0 && _waiting.Count > 0)
        {
            _level.ItemsView.CallIntoHole(_waiting[0].View.ItemIndex);
            _waiting.RemoveAt(0);
            _untilJump = JumpSeconds;
        }
        var arrived = Ease.OutBack.At(MathF.Min(_age / ArrivalSeconds, 1));
        foreach (var (view, from, angle) in _waiting)
            view.Body.MovePosition(Vector3.Lerp(from, PlaceAt(angle), arrived));
    }

    private Vector3 PlaceAt(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var height = Height + Bob * MathF.Sin(_age * BobsPerSecond * MathF.Tau + angle);
        return _level.PlayerView.PlayerPosition + new Vector3(sin, 0, cos) * (_level.PlayerView.HoleRadius + FromRim) + Vector3.UnitY * height;
    }
}
