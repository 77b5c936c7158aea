using Modules.HoleGame.Runtime.Controllers.View;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.ModularSurface.View;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Floor;
using Nelvora.Game.HoleGame.Look;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>
/// A ring of lights where a hole goes on board. They go out one by one until the platform leaves, and come on again on the water until it is back.
/// While it is there, arrows lead through the ring in the direction in which it will carry the hole.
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
    private readonly PieceRenderer _look;
    private readonly bool _isCake;
    private Vector3 _place;
    private float _shown, _size;
    private int _end = -1;
    private (int Lit, bool IsHere) _seen = (CautionMesh.BoardingLights, true);

    public BoardingMark(MovingPlatformGroupData platform)
    {
        _platform = platform;
        _isCake = platform.Views.Exists(static piece => piece is HoleGameMovingPlatformItemView { IsCake: true });
        _look = new PieceRenderer(NameOf(_seen), _ => MeshOf(_seen));
        _ring.Add(_look);
        platform.ParentObject?.Add(_ring);
    }

    /// <param name="hole">The hole that should come on board, further onto it, or wait for it, if there is one.</param>
    /// <param name="end">The end of the way at which the hole is.</param>
    public void Tick(IHoleGamePlayerView? hole, int end)
    {
        var clock = GameHost.Current.Clock;
        if (hole != null && (_shown == 0 || end != _end))
            PlaceFor(hole, end);
        _shown = Math.Clamp(_shown + (hole != null ? 1 : -1) * clock.Delta / SecondsToAppear, 0, 1);
        _ring.Active = _shown > 0;
        if (!_ring.Active)
            return;
        var isHere = _platform.IsMooredAt(_end);
        var pulse = isHere ? 1 + Pulse * MathF.Cos((float)(clock.Now % PulseSeconds / PulseSeconds) * MathF.Tau) : 1;
        _ring.Transform.LocalScale = new Vector3(_size * _shown * pulse, 1, _size * _shown * pulse);
        // It stays where it is when the platform leaves.
        _ring.Transform.Position = _place;
        Show((int)MathF.Ceiling(CautionMesh.BoardingLights * _platform.PresenceAt(_end)), isHere);
    }

    private void Show(int lit, bool isHere)
    {
        if (_seen == (lit, isHere))
            return;
        var seen = _seen = (lit, isHere);
        _look.SetModel(NameOf(seen), _ => MeshOf(seen));
    }

    private string NameOf((int Lit, bool IsHere) seen) => $"boarding mark {seen.Lit}{(seen.IsHere ? " arrows" : "")}{(_isCake ? " cake" : "")}";
    private MeshData MeshOf((int Lit, bool IsHere) seen) => CautionMesh.BoardingMark(seen.Lit, seen.IsHere, _isCake);

    private void PlaceFor(IHoleGamePlayerView hole, int end)
    {
        _end = end;
        var (middle, count, room) = (Vector3.Zero, 0, float.MaxValue);
        var near = MathF.Max(Near, _platform.DistanceAt(end, hole.PlayerPosition) + ModularSurfaceConst.HalfUnitSize);
        var way = _platform.WayTo(end);
        foreach (var piece in _platform.Views.Where(piece => Vector3.Distance(piece.Transform.Position + way, hole.PlayerPosition) <= near))
        {
            middle = middle + piece.Transform.Position + way;
            count = count + 1;
            room = MathF.Min(room, RoomOn(piece));
        }
        _place = middle / Math.Max(count, 1) + Vector3.UnitY * Height;
        var points = _platform.PathWorldPositions;
        _ring.Transform.Rotation = Angles.Look(points[end == 0 ? 1 : end - 1] - points[end], Vector3.UnitY);
        _size = MathF.Min(Size * hole.HoleRadius, room / CautionMesh.BoardingMarkReach);
    }

    private static float RoomOn(HoleGameModularSurfaceItemView piece) =>
        piece.CollidersBorders.SelectMany(static side => side.borders).Min(static wall => (wall.Tag as Rail)?.Room) ?? float.MaxValue;
}
