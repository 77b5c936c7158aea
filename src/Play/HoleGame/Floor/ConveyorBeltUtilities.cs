using Way = Modules.HoleGame.Runtime.Data.ConveyorBeltDirection;

namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Converts the directions of belts to world directions, on the rotated floor.</summary>
public static class ConveyorBeltUtilities
{
    private static readonly PerRun<Dictionary<Way, Vector3>> Vectors = new(() => []);

    public static void InitializeDirectionVector(float surfaceRotation)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, surfaceRotation * MathF.PI / 180);
        Vectors.Value = new()
        {
            [Way.Left] = Vector3.Transform(-Vector3.UnitX, turn),
            [Way.Right] = Vector3.Transform(Vector3.UnitX, turn),
            [Way.Up] = Vector3.Transform(Vector3.UnitZ, turn),
            [Way.Down] = Vector3.Transform(-Vector3.UnitZ, turn),
        };
    }

    public static Vector3 GetDirectionVector(Way direction) => Vectors.Value.TryGetValue(direction, out var vector) ? vector : Vector3.UnitX;

    public static Way ParseDirection(string? text) => text switch
    {
        "Left" => Way.Left,
        "Up" => Way.Up,
        "Down" => Way.Down,
        _ => Way.Right,
    };

    /// <summary>Returns degrees on the floor. They are always positive, so that a piece's own rotation can be subtracted.</summary>
    public static int AngleOf(Way direction) => direction switch
    {
        Way.Left => 630,
        Way.Right => 450,
        Way.Up => 360,
        Way.Down => 540,
    };
}
