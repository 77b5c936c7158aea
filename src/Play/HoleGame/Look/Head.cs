using Nelvora.Engine.Boards;

namespace Nelvora.Game.HoleGame.Look;

/// <summary>
/// An animal's head. From above, one that looked ahead would hide its face: it looks up to the player, and may be turned or laid aside.
/// </summary>
internal sealed class Head(MeshBuilder mesh, Vector3 middle, Vector3 radii, float aside = 0, float lean = 0)
{
    private const float Up = 46;

    private readonly Quaternion _turn = Angles.Turn(new Vector3(Up, aside, lean));

    /// <summary>For parts that are flat on the head, or stick out of it by this distance.</summary>
    public MeshBuilder On(float right, float up, float over = 0)
    {
        var ahead = MathF.Sqrt(1 - right * right / (radii.X * radii.X) - up * up / (radii.Y * radii.Y));
        var place = new Vector3(right, up, -radii.Z * ahead);
        var away = Vector3.Normalize(place / (radii * radii));
        return At(place + away * over, Angles.Look(-away, Vector3.UnitY));
    }

    /// <summary>For parts with their own place inside the head.</summary>
    public MeshBuilder In(float right, float up, float ahead) => At(new Vector3(right, up, -ahead), Quaternion.Identity);

    private MeshBuilder At(Vector3 place, Quaternion turn) => mesh.At(middle + Vector3.Transform(place, _turn), Angles.Of(_turn * turn));
}
