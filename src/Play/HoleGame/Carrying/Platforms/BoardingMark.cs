using System.Numerics;
using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// A ring on the deck, with arrows that lead through it. It shows a hole where to go on board, and in which direction the platform will carry it.
/// </summary>
internal sealed class BoardingMark
{
    private const float Height = 0.09f, SecondsToAppear = 0.25f, PulseSeconds = 0.9f, Pulse = 0.14f;

    /// <summary>In radii of the hole.</summary>
    private const float Size = 1.2f;

    /// <summary>On a large deck, the ring is in the middle of what is as near as this.</summary>
    private const float Near = 2 * ModularSurfaceConst.UnitSize;

    private readonly SceneObject _ring = new("boarding mark") { Active = false };
    private readonly MovingPlatformGroupData _platform;
    private float _shown, _size;

    public BoardingMark(MovingPlatformGroupData platform)
    {
        _platform = platform;
        var isCake = platform.Views.Exists(static piece => piece is HoleGameMovingPlatformItemView { IsCake: true });
        _ring.Add(new PieceRenderer($"boarding mark{(isCake ? " cake" : "")}", _ => CautionMesh.BoardingMark(isCake)));
        platform.ParentObject?.Add(_ring);
    }

    /// <param name="hole">The hole that should come on board, or further onto it, if there is one.</param>
    public void Tick(IHoleGamePlayerView? hole)
    {
        var clock = GameHost.Current.Clock;
        if (hole != null && _shown == 0)
            PlaceFor(hole);
        _shown = Math.Clamp(_shown + (hole != null ? 1 : -1) * clock.Delta / SecondsToAppear, 0, 1);
        _ring.Active = _shown > 0;
        var pulse = 1 + Pulse * MathF.Cos((float)(clock.Now % PulseSeconds / PulseSeconds) * MathF.Tau);
        _ring.Transform.LocalScale = new Vector3(_size * _shown * pulse, 1, _size * _shown * pulse);
    }

    private void PlaceFor(IHoleGamePlayerView hole)
    {
        var (middle, count, room) = (Vector3.Zero, 0, float.MaxValue);
        var near = MathF.Max(Near, _platform.Views.Min(Distance) + ModularSurfaceConst.HalfUnitSize);
        foreach (var piece in _platform.Views.Where(piece => Distance(piece) <= near))
        {
            (middle, count) = (middle + piece.Transform.Position, count + 1);
            room = MathF.Min(room, RoomOn(piece));
        }
        _ring.Transform.Position = middle / Math.Max(count, 1) + Vector3.UnitY * Height;
        var way = _platform.PathWorldPositions[_platform.CalculateNextIndex(out _)] - _platform.PathWorldPositions[_platform.CurrentPathIndex];
        _ring.Transform.Rotation = Angles.Look(way, Vector3.UnitY);
        _size = MathF.Min(Size * hole.HoleRadius, room / CautionMesh.BoardingMarkReach);

        float Distance(HoleGameModularSurfaceItemView piece) => Vector3.Distance(piece.Transform.Position, hole.PlayerPosition);
    }

    private static float RoomOn(HoleGameModularSurfaceItemView piece) =>
        piece.CollidersBorders.SelectMany(static side => side.borders).Min(static wall => (wall.Tag as Rail)?.Room) ?? float.MaxValue;
}
