using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Physics;

namespace Nelvora.Game.Demo;

/// <summary>One thing on the demo's board: a resting record until the hole comes near.</summary>
internal sealed class DemoItem(int drawn, string shape, Body body, Bounds box)
{
    /// <summary>Whether a hole can take it depends on its footprint alone.</summary>
    public float HalfDiagonal { get; } = new Vector2(box.Size.X, box.Size.Z).Length() / 2;
    public string Shape => shape;
    public Body Body => body;
    public float Restless { get; set; }

    public void Draw(BoardRenderer board) =>
        board.SetPose(drawn, Matrix4x4.CreateFromQuaternion(body.Rotation) * Matrix4x4.CreateTranslation(body.Position));

    public void SetAwake(BoardRenderer board, bool awake)
    {
        body.Kind = awake ? BodyKind.Dynamic : BodyKind.Kinematic;
        board.SetAwake(drawn, awake);
        Restless = 0;
    }

    public void Remove(BoardRenderer board)
    {
        board.Remove(drawn);
        body.Remove();
    }

    /// <summary>Round things roll, the others stand.</summary>
    public static Collider ColliderFor(Bounds box, int layer)
    {
        var (size, isRound) = (box.Size, MathF.Abs(box.Size.X - box.Size.Z) < 0.12f * box.Size.X);
        ColliderShape shape = isRound && MathF.Abs(size.Y - size.X) < 0.1f * size.X ? new ColliderShape.Sphere(size.X / 2)
            : isRound ? new ColliderShape.Cylinder(size.X / 2, size.Y)
            : new ColliderShape.Box(size);
        return new Collider(shape, box.Center) { Layer = layer };
    }
}
