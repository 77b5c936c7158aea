namespace Nelvora.Game.HoleGame.Floor;

/// <summary>The outline of the ground that a piece offers, seen from above.</summary>
public sealed class PointContainer(params Vector3[] vertices) : Component
{
    private readonly Vector3[] _cachedWorldVertices = new Vector3[vertices.Length];
    private int _version = -1;

    /// <summary>Updates the outline when the piece has moved.</summary>
    public void UpdateCache()
    {
        if (_version == Transform.Version)
            return;
        _version = Transform.Version;
        for (var i = 0; i < vertices.Length; i++)
            _cachedWorldVertices[i] = Transform.ToWorld(vertices[i]);
    }

    /// <summary>Counts the edges on one side of the point; height doesn't matter.</summary>
    public bool IsPointInPolygon(Vector3 point)
    {
        UpdateCache();
        var isInside = false;
        for (var i = 1; i <= _cachedWorldVertices.Length; i++)
        {
            var (a, b) = (_cachedWorldVertices[i - 1], _cachedWorldVertices[i % _cachedWorldVertices.Length]);
            if (point.Z >= a.Z == point.Z >= b.Z)
                continue;
            if (a.X + (point.Z - a.Z) * (b.X - a.X) / (b.Z - a.Z) < point.X)
                isInside = !isInside;
        }
        return isInside;
    }
}
