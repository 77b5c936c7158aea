using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Look;

namespace Nelvora.Game.HoleGame.Floor;

/// <summary>
/// Leaves a small drawing for each swallowed thing, so that the original pattern can still be recognised. It suits the ground in form and colour.
/// </summary>
/// <param name="things">All things that are there at the beginning.</param>
internal sealed class Prints(
    BoardPrints board, LaidGrounds grounds, ModularSurfaceData? floor, IReadOnlyCollection<(string Id, Vector3 Place)> things)
{
    /// <summary>In board units. Higher things stood on something else, and leave no print.</summary>
    private const float Highest = 0.1f, Smallest = 0.6f, Largest = 1.7f;

    /// <summary>Limits a print by the distance to its nearest neighbour, and by the width of the thing.</summary>
    private const float RoomShare = 0.84f, WidthShare = 1.35f;

    /// <summary>The print keeps a small distance from the edge of its ground.</summary>
    private const float Reach = 0.62f;

    /// <summary>Things of this width also leave a wreath.</summary>
    private const float Wide = 2.6f, WreathShare = 0.37f, WreathStep = 1.1f;

    private static readonly Vector3[] Sides = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];
    private static readonly ModularSurfaceType[] Riding = [ModularSurfaceType.ConveyorBelt, ModularSurfaceType.MovingPlatform];

    private readonly ModularSurfaceViewData? _layout = floor == null ? null : new(selectedCells: null, floor);
    private readonly HashSet<Coordinates2Int> _ways =
        [.. floor?.SurfacesBlockers?.Where(static group => Riding.Contains(group.Type)).SelectMany(static group => group.SelectedCells ?? []) ?? []];

    private readonly List<Vector3> _places = [.. things.Select(static thing => thing.Place).Where(static place => place.Y <= Highest)];

    /// <summary>Each kind of thing has its own drawing on a ground.</summary>
    private readonly List<string> _kinds = [.. things.Select(static thing => thing.Id).Distinct()];

    /// <param name="size">The thing's size.</param>
    public void Leave(string id, Vector3 place, Vector3 size, int index)
    {
        if (place.Y > Highest || _layout == null || _ways.Contains(_layout.CellAt(place)))
            return;
        var (kind, width, turn) = (_kinds.IndexOf(id), MathF.Min(size.X, size.Z), MathF.Sin(index * 2.4f) / 3);
        var (wreath, room) = (width > Wide ? width * WreathShare : 0, MathF.Min(RoomAt(place) * RoomShare, width * WidthShare));
        Draw(kind, place, turn, Math.Clamp(wreath > 0 ? 2 * wreath - 1.5f * Smallest : room, Smallest, Largest));
        var count = (int)(wreath * MathF.Tau / WreathStep);
        for (var i = 0; i < count; i++)
        {
            var around = turn + i * MathF.Tau / count;
            var (sin, cos) = MathF.SinCos(around);
            Draw(kind, place + new Vector3(sin, 0, cos) * wreath, around, Smallest);
        }
    }

    /// <summary>At the edge of a ground, the print would be cut off and look like dirt.</summary>
    private void Draw(int kind, Vector3 place, float turn, float size)
    {
        var ground = grounds.NameAt(place);
        if (PrintStyle.Of(ground, floor?.MaterialSurfaceId) is { } style
            && Array.TrueForAll(Sides, side => grounds.NameAt(place + side * (size * Reach)) == ground))
            board.Add(style.Drawings[kind % style.Drawings.Length], place with { Y = 0 }, turn, size, style.Shade);
    }

    private float RoomAt(Vector3 place)
    {
        var nearest = Largest * Largest * 4;
        foreach (var other in _places)
        {
            if (Vector3.DistanceSquared(place, other) is > 0.01f and var away && away < nearest)
                nearest = away;
        }
        return MathF.Sqrt(nearest);
    }
}
