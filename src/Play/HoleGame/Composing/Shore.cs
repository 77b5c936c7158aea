using Modules.HoleGame.Runtime.ModularSurface.Data;

namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Knows where a plan's map has land. Places are in cells, from the middle of the map's first letter.</summary>
internal sealed class Shore(Coordinates2Int corner, IReadOnlySet<Coordinates2Int> land, ModularSurfaceViewData grid)
{
    /// <summary>The land's corners are round, in cells.</summary>
    private const float Corner = 1.9f / ModularSurfaceConst.UnitSize;

    public Vector3 PlaceOf(Vector2 place) => grid.PositionOf(corner) + new Vector3(place.X, 0, -place.Y) * ModularSurfaceConst.UnitSize;

    public bool IsLand(Vector2 place)
    {
        // The game asks the same. Otherwise, something on the border of two cells could fall into the water when the level begins.
        var cell = grid.CellAt(PlaceOf(place));
        var (aside, nearer) = (place.X - (cell.X - corner.X), place.Y - (corner.Y - cell.Y));
        if (!land.Contains(cell)
            || land.Contains(cell + new Coordinates2Int(MathF.Sign(aside), 0))
            || land.Contains(cell - new Coordinates2Int(0, MathF.Sign(nearer))))
            return land.Contains(cell);
        var past = Vector2.Max(new Vector2(MathF.Abs(aside), MathF.Abs(nearer)) - new Vector2(0.5f - Corner), Vector2.Zero);
        return past.Length() <= Corner;
    }

    /// <summary>Whether something of this size has ground under its feet.</summary>
    public bool IsWhole(Vector2 place, Vector2 size, float turn)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        return ((Vector2[])[new(size.X, 0), new(-size.X, 0), new(0, size.Y), new(0, -size.Y)])
            .All(side => IsLand(place + new Vector2(cos * side.X + sin * side.Y, sin * side.X - cos * side.Y) * 0.33f));
    }
}
