using System.Numerics;

namespace Nelvora.Engine.Boards;

/// <summary>The cells of which the land consists.</summary>
/// <param name="CellSize">Their sides run along x and z.</param>
/// <param name="Cell">The middle of any of them.</param>
/// <param name="IsLand">For the middle of one.</param>
public sealed record Shore(float CellSize, Vector3 Cell, Func<Vector3, bool> IsLand);

public sealed partial class BoardRenderer
{
    /// <summary>So many cells around the hole are known to the graphics card, a bit for each.</summary>
    private const int CellsAround = 16;

    private readonly float[] _land = new float[CellsAround];

    /// <summary>The corner of these cells, and their size: 0 where the hole is seen whole.</summary>
    private Vector3 _landAt;
    private (Shore? Shore, Vector2 Cell) _lookedFrom;

    /// <summary>What sticks out over it of the hole isn't seen.</summary>
    public Shore? Shore { get; set; }

    private void LookForShore()
    {
        var cell = Shore == null ? default : Round(new Vector2(HoleCenter.X - Shore.Cell.X, HoleCenter.Z - Shore.Cell.Z) / Shore.CellSize);
        if (_lookedFrom == (Shore, cell))
            return;
        (_lookedFrom, _landAt) = ((Shore, cell), Vector3.Zero);
        // A ferry carries the hole over the water.
        if (Shore is not { } shore || !IsLand(cell))
            return;
        var first = cell - new Vector2(CellsAround / 2);
        for (var z = 0; z < CellsAround; z++)
        {
            _land[z] = 0;
            for (var x = 0; x < CellsAround; x++)
                _land[z] += IsLand(first + new Vector2(x, z)) ? 1 << x : 0;
        }
        _landAt = new Vector3(shore.Cell.X + (first.X - 0.5f) * shore.CellSize, shore.Cell.Z + (first.Y - 0.5f) * shore.CellSize, shore.CellSize);

        bool IsLand(Vector2 place) => Shore.IsLand(Shore.Cell + new Vector3(place.X, 0, place.Y) * Shore.CellSize);
    }

    private static Vector2 Round(Vector2 place) => new(MathF.Round(place.X), MathF.Round(place.Y));
}
