using Modules.HoleGame.Runtime.ModularSurface.View;
using Nelvora.Engine.Physics;

namespace Modules.HoleGame.Runtime.ModularSurface.View
{
    /// <summary>Sides of a piece, in degrees.</summary>
    public enum Direction { North = 0, East = 90, South = 180, West = 270 }
}

namespace Nelvora.Game.HoleGame.Floor
{
    /// <summary>The tag of a wall at the edge of a moving deck.</summary>
    /// <param name="Room">The distance that the hole's middle can keep from it. A hole with a larger radius stands in the middle of
    /// the deck, and hangs over the water.</param>
    public sealed record Rail(float Room);

    /// <summary>The walls along one side of a piece; z is how thick they are.</summary>
    public sealed record HoleGameSurfaceBordersView(Direction Direction, List<Collider> borders)
    {
        public void SetActive(bool value)
        {
            foreach (var border in borders)
                border.Enabled = value;
        }

        public void SetScaleZ(float value)
        {
            foreach (var border in borders)
                border.Scale = border.Scale with { Z = value };
        }
    }
}
