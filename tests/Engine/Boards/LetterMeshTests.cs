/*
 * Measures the front of a letter's mesh and compares it with the ink of the same glyph drawn by
 * Skia. FrontOf adds up triangles, InkOf adds up pixels, and both give the area at letter size 1.
 * The mesh is measured once as built and once after hidden faces are removed and it is thinned,
 * with twice the tolerance.
 */
using System.Numerics;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Nelvora.Engine.Tests.Boards;

public class LetterMeshTests
{
    /// <summary>A filled hole or a missing piece would change the covered area, from near or from afar.</summary>
    [Theory]
    [InlineData('1')]
    [InlineData('i')]
    [InlineData('0')]
    [InlineData('8')]
    [InlineData('B')]
    [InlineData('%')]
    [InlineData('r')]
    public void TheFrontIsCoveredJustWhereTheLetterIs(char letter)
    {
        using var fonts = FontChain.Shipped();
        var face = fonts.Pick(letter);
        var glyph = new ShapedText(letter.ToString(), fonts, 1).Glyphs[0].Id;
        var mesh = LetterMesh.Build(face, glyph, 0.2f);
        Assert.Equal(InkOf(face, glyph), FrontOf(mesh), 0.01f);
        Assert.Equal(InkOf(face, glyph), FrontOf(new MeshThinner(HiddenFaces.Remove(mesh)).Thin(0.01f)), 0.02f);
    }

    private static float FrontOf(MeshData mesh)
    {
        var front = 0f;
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) =
                (mesh.Vertices[mesh.Indices[i]].Position, mesh.Vertices[mesh.Indices[i + 1]].Position, mesh.Vertices[mesh.Indices[i + 2]].Position);
            // Half the cross product is the triangle's area, with a sign for its direction. The
            // front looks towards negative Z, so a right-angled triangle there with sides of 1
            // adds 0.5, while side walls and the back add nothing.
            front += MathF.Max(-Vector3.Cross(b - a, c - a).Z / 2, 0);
        }
        return front;
    }

    private static float InkOf(FontFace face, ushort glyph)
    {
        using var font = face.At(200);
        using var path = font.GetGlyphPath(glyph);
        using var bitmap = new SKBitmap(400, 400, SKColorType.Alpha8, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        // Skia's Y grows downwards and letters rise above their baseline, so the baseline is moved
        // down into the bitmap.
        canvas.Translate(50, 250);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.DrawPath(path, paint);
        // Each pixel is one byte of coverage. The letter is drawn at size 200, so 8000 full pixels
        // make 8000 / 40000 = 0.2.
        return bitmap.Bytes.Sum(value => value / 255f) / (200 * 200);
    }
}
