using Flat = nkast.Aether.Physics2D.Common.Vector2;
using Plain = System.Numerics.Vector2;

namespace Nelvora.Features.SaveThePiggy.Flatland;

/// <summary>The physics library has a vector of its own.</summary>
internal static class FlatVectors
{
    public static Flat ToFlat(this Plain vector) => new(vector.X, vector.Y);
    public static Plain ToPlain(this Flat vector) => new(vector.X, vector.Y);
}
