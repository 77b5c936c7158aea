/*
 * Checks MeshBuilder's bodies by calculation: the direction of their faces, their volume, their
 * normals, and their size after refinement. Bodies supplies named recipes, each of which is run on
 * a new builder by AllFacesLookOutwards. The other tests build small shapes whose result can be
 * worked out by hand.
 */
using System.Numerics;
using Nelvora.Engine.Boards;

namespace Nelvora.Engine.Tests.Boards;

public class MeshBuilderTests
{
    /// <summary>
    /// The mirrored body has a scale of -1 along X, which turns its triangles inside out unless the
    /// builder reverses their order.
    /// </summary>
    public static TheoryData<string, Action<MeshBuilder>> Bodies => new()
    {
        { "ball", m => m.Ball(1, Color.White) },
        { "box", m => m.RoundedBox(new Vector3(1, 2, 3), 0.1f, Color.White) },
        { "torus", m => m.Torus(1, 0.3f, Color.White) },
        { "star", m => m.Extrude(MeshBuilder.Star(5, 1, 0.4f), 0.3f, 0.05f, Color.White) },
        { "sweep", m => m.Sweep([new(0, 0, 0), new(1, 1, 0), new(2, 0, 0)], [0, 0.4f, 0], Color.White) },
        { "mirrored", m => m.At(Vector3.Zero, new Vector3(20, 30, 40), new Vector3(-1, 1, 1)).Cylinder(1, 2, Color.White) },
    };

    /// <summary>If all faces of a closed body look outwards, its volume is positive and has the expected size.</summary>
    [Theory]
    [MemberData(nameof(Bodies))]
    public void AllFacesLookOutwards(string name, Action<MeshBuilder> make)
    {
        var builder = new MeshBuilder();
        make(builder);
        var mesh = builder.Build();
        var volume = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
            // This is the signed volume of the tetrahedron between the triangle and the origin.
            // Over a closed body the parts outside cancel out, so a box of 1 by 2 by 3 comes to
            // nearly 6.
            volume += Vector3.Dot(a.Position, Vector3.Cross(b.Position, c.Position)) / 6;
            // The order of the corners must agree with the stored normal. A triangle without area
            // gives 0 and fails too.
            Assert.True(Vector3.Dot(a.Normal, Vector3.Cross(b.Position - a.Position, c.Position - a.Position)) > 0, name);
        }
        Assert.InRange(volume, 0.1f, 7);
    }

    [Fact]
    public void ABallIsSmoothAndABoxHasEdges()
    {
        var ball = new MeshBuilder().Ball(1, Color.White).Build();
        // On a ball round the origin the true normal points along the position. A value of 0.97
        // allows about 14 degrees between them.
        Assert.All(ball.Vertices, vertex => Assert.True(Vector3.Dot(vertex.Normal, Vector3.Normalize(vertex.Position)) > 0.97f));
        var box = new MeshBuilder();
        box.Quad(new(0, 0, 0), new(0, 1, 0), new(0, 1, 1), new(0, 0, 1), 0);
        box.Quad(new(0, 1, 0), new(1, 1, 0), new(1, 1, 1), new(0, 1, 1), 0);
        // The two quads meet at a right angle. Shared corners would leave 6 vertices, so 8 show
        // that both sides of the edge keep their own normals.
        Assert.Equal(8, box.Build().Vertices.Length);
    }

    [Fact]
    public void AFineMeshIsRounderWhereItBendsAndAsStraightWhereItDoesNot()
    {
        static Bounds FineBounds(params Vector2[] outline) => new MeshBuilder { Detail = 2 }.Lathe(outline, Color.White).Build().Bounds;
        Assert.Equal(new Vector3(2, 3, 2), FineBounds(new(0, 0), new(1, 0), new(1, 3), new(0, 3)).Size);
        // The widest point given is 0.9, which makes a width of 1.8. More than that shows that the
        // outline bulges between its points.
        Assert.InRange(FineBounds(new(0, 0), new(0.9f, 1), new(0.9f, 1.6f), new(0, 2.6f)).Size.X, 1.81f, 2);
    }
}
