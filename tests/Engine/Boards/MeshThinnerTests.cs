/*
 * Checks two ways to make a mesh lighter: thinning it within a tolerance, and dropping the faces
 * that lie inside another body. Both tests build their meshes with MeshBuilder and judge the
 * result by counts, places and colours instead of a fixed list of triangles, so another choice of
 * triangles may pass too.
 */
using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public class MeshThinnerTests
{
    private const float Tolerance = 0.02f;
    private static readonly Paint Red = "FF0000", Green = "00FF00";

    /// <summary>
    /// Cuts turn * 4 down to the number of a quarter, and even quarters are red: 0.3 gives 1, so
    /// Green.
    /// </summary>
    private static MeshData StripedBall() =>
        new MeshBuilder().Lathe(MeshBuilder.Arc(0, 0, 0.5f, -90, 90, 16), (turn, _) => (int)(turn * 4) % 2 == 0 ? Red : Green, 32).Build();

    /// <summary>From a distance, the ball must look the same: as round as before, with its stripes in place.</summary>
    [Fact]
    public void FarFewerTrianglesShowTheSame()
    {
        var ball = StripedBall();
        var light = new MeshThinner(ball).Thin(Tolerance);
        Assert.InRange(light.Indices.Length, 3 * 30, ball.Indices.Length / 4);
        foreach (var corners in light.Indices.Chunk(3).Select(triangle => triangle.Select(index => light.Vertices[index]).ToArray()))
        {
            var middle = (corners[0].Position + corners[1].Position + corners[2].Position) / 3;
            // A flat triangle cuts below the round surface, so its middle may lie as deep as 0.5 -
            // 3 * 0.02 = 0.44.
            Assert.InRange(middle.Length(), 0.5f - 3 * Tolerance, 0.501f);
            Assert.True(Vector3.Dot(Vector3.Normalize(middle), corners[0].Normal) > 0.6f);
            // The colours meet where x or z is 0.
            if (MathF.Min(MathF.Abs(middle.X), MathF.Abs(middle.Z)) > 2 * Tolerance)
                Assert.Equal((middle.X * middle.Z > 0 ? Red : Green).Pack(), corners[0].Color);
        }
    }

    [Fact]
    public void PartsInsideAnotherBodyAreLeftOut()
    {
        var builder = new MeshBuilder();
        builder.Ball(0.5f, Red).Ball(0.2f, Green);
        var whole = builder.Build();
        var seen = HiddenFaces.Remove(whole);
        Assert.Equal(new MeshBuilder().Ball(0.5f, Red).Build().Indices.Length, seen.Indices.Length);
        // Looks the indices up in the vertices of the whole mesh, which works only while Remove
        // keeps their numbering.
        Assert.DoesNotContain(seen.Indices, index => whole.Vertices[index].Color == Green.Pack());
    }
}
