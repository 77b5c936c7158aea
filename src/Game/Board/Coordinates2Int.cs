using System.Globalization;
using Newtonsoft.Json;

namespace Modules.HoleGame.Runtime.ModularSurface.Data;

/// <summary>A cell of the floor: its column along x and its row along z.</summary>
[method: JsonConstructor]
public readonly struct Coordinates2Int(int x, int y) : IEquatable<Coordinates2Int>
{
    public int X { get; } = x;
    public int Y { get; } = y;

    public static bool operator ==(Coordinates2Int a, Coordinates2Int b) => a.Equals(b);
    public static bool operator !=(Coordinates2Int a, Coordinates2Int b) => !a.Equals(b);
    public static Coordinates2Int operator +(Coordinates2Int a, Coordinates2Int b) => new(a.X + b.X, a.Y + b.Y);
    public static Coordinates2Int operator -(Coordinates2Int a, Coordinates2Int b) => new(a.X - b.X, a.Y - b.Y);

    public bool Equals(Coordinates2Int other) => X == other.X && Y == other.Y;
    public override bool Equals(object? obj) => obj is Coordinates2Int other && Equals(other);
    public override int GetHashCode() => unchecked(X * 397) ^ Y;
    public override string ToString() => ConvertToString();

    /// <summary>The format of keys in level files.</summary>
    public string ConvertToString() => string.Create(CultureInfo.InvariantCulture, $"{X},{Y}");

    /// <summary>Returns true if both cells share a side.</summary>
    public bool IsNeighbor(Coordinates2Int cell) => Math.Abs(X - cell.X) + Math.Abs(Y - cell.Y) == 1;

    public float Distance(Coordinates2Int cell)
    {
        double x = X - cell.X, y = Y - cell.Y;
        return (float)Math.Sqrt(x * x + y * y);
    }
}
