using Nelvora.Engine.Drawing;
using SkiaSharp;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

/// <summary>The material of the land: a square picture that can be repeated in all directions.</summary>
/// <param name="Size">The side of the square, in the world.</param>
internal sealed record LandMaterial(int Pixels, float Size, Action<SKCanvas> Paint);

/// <summary>Triangles, covered with a texture that repeats itself: in the atlas it would run into its neighbours.</summary>
internal sealed class MeshGraphic(PolygonMesh mesh, LandMaterial material) : Graphic, IDisposable
{
    private RenderPicture? _picture;
    private Sprite? _sprite;

    public void Dispose()
    {
        _picture?.Dispose();
        _picture = null;
    }

    protected override void Draw(Brush brush)
    {
        if (_picture == null)
            Bake();
        var (texture, color) = (brush.PartOf(_sprite!).Texture, brush.Pack(Tint));
        for (var i = 0; i + 2 < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (Corner(i), Corner(i + 1), Corner(i + 2));
            brush.Draw(texture, a, b, c, c, color, color);
        }
    }

    protected override void OnDisable() => Dispose();

    private (Vector2, Vector2) Corner(int place) => (mesh.Vertices[mesh.Triangles[place]], mesh.Uvs[mesh.Triangles[place]]);

    private void Bake()
    {
        _picture = new RenderPicture(material.Pixels, material.Pixels);
        _sprite = _picture.AsSprite("land", material.Pixels);
        using var bitmap = new SKBitmap(new SKImageInfo(material.Pixels, material.Pixels, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        material.Paint(canvas);
        canvas.Flush();
        _picture.SetPixels(bitmap.GetPixelSpan());
    }
}
