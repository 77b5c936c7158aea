using Modules.HoleGame.Runtime.ModularSurface.Data;

namespace Nelvora.Game.HoleGame.Cameras;

/// <summary>
/// Tells where the board ends, as seen from the hole's place. A board is no rectangle, and a part that reaches farther elsewhere must not leave empty
/// water around the hole. The result changes gently from place to place, since the camera follows it.
/// </summary>
public sealed class Shores
{
    private const float Cell = ModularSurfaceConst.UnitSize, Across = 1.5f * Cell, Along = 1.5f * Cell;

    /// <summary>The view reaches across water that is narrower than this.</summary>
    private const float WideWater = 2.5f * Cell;

    /// <summary>The cells, each with the near end of its land, and the far end of all land beyond it, since that is where the player goes.</summary>
    private readonly List<(Vector3 Place, float Near, float Far)> _cells = [];
    private readonly List<(float Z, float Left, float Right)> _rows;

    /// <param name="ground">The middles of all cells that carry the hole.</param>
    public Shores(IReadOnlyCollection<Vector3> ground)
    {
        var (left, nearest) = (ground.Min(static cell => cell.X), ground.Min(static cell => cell.Z));
        foreach (var column in ground.GroupBy(cell => (int)MathF.Round((cell.X - left) / Cell)))
        {
            var (near, before, far) = (nearest, float.MinValue, column.Max(static cell => cell.Z));
            foreach (var cell in column.OrderBy(static cell => cell.Z))
            {
                if (cell.Z - before > WideWater)
                    near = cell.Z;
                before = cell.Z;
                _cells.Add((cell, near - Cell / 2, far + Cell / 2));
            }
        }
        _rows = [.. ground.GroupBy(cell => (int)MathF.Round((cell.Z - nearest) / Cell))
            .Select(static row => (row.First().Z, row.Min(static cell => cell.X) - Cell / 2, row.Max(static cell => cell.X) + Cell / 2))];
    }

    /// <summary>
    /// The ends of the land in front of the hole and behind it, according to the columns around it, mostly the nearest one. Null far from all land.
    /// </summary>
    public (float Near, float Far)? Ends(Vector3 hole)
    {
        var (nearSum, farSum, weights) = (0f, 0f, 0f);
        foreach (var (place, near, far) in _cells)
        {
            var weight = Nearness((place.X - hole.X) / Across) * Nearness((place.Z - hole.Z) / Along);
            nearSum = nearSum + weight * near;
            farSum = farSum + weight * far;
            weights = weights + weight;
        }
        return weights > 0 ? (nearSum / weights, farSum / weights) : null;
    }

    /// <summary>
    /// The left and right ends of the land in the visible rows. Where the land in the hole's own row reaches farther, that counts, so
    /// that things beside the hole stay in sight.
    /// </summary>
    /// <param name="middle">The middle of the view.</param>
    /// <param name="reach">How far is seen before and behind that.</param>
    public (float Left, float Right)? Sides(Vector3 hole, float middle, float reach) =>
        EndsOfRows(middle, reach) is var (left, right) && EndsOfRows(hole.Z, Along) is var (ownLeft, ownRight)
            ? (MathF.Min(left, ownLeft), MathF.Max(right, ownRight))
            : null;

    /// <summary>Returns the ends of the land in the visible rows. Water within the board doesn't count.</summary>
    private (float Left, float Right)? EndsOfRows(float middle, float reach)
    {
        var (left, right, weights) = (0f, 0f, 0f);
        foreach (var row in _rows)
        {
            var weight = Nearness((row.Z - middle) / reach);
            left = left + weight * row.Left;
            right = right + weight * row.Right;
            weights = weights + weight;
        }
        return weights > 0 ? (left / weights, right / weights) : null;
    }

    /// <summary>Returns 1 at a distance of 0, and falls gently to 0 at a distance of 1.</summary>
    private static float Nearness(float distance) => distance is > -1 and < 1 ? MathF.Pow(1 - distance * distance, 2) : 0;
}
