using System.Numerics;
using Nelvora.Engine.Drawing;
using Raylib_cs;
using SkiaSharp;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    /// <summary>Drawn larger than it is kept, so that its edges are smooth.</summary>
    private const int PortraitPixels = 448, KeptPixels = 224;

    /// <summary>The width of the outline in pixels of the finished picture. It matches that of drawn pictures.</summary>
    private const int PortraitOutline = 7;

    /// <summary>The outline runs past what is narrower: a sprinkle that sticks out makes no knob in it.</summary>
    private const float OutlineEase = 8;

    /// <summary>How far around a part its ink is that of its own colour.</summary>
    private const float InkReach = 9;

    /// <summary>The share of its square that a thing may fill. A ball that touched all sides would look larger than a bottle beside it.</summary>
    private const float MostRoom = 0.8f;

    /// <summary>The share of the width that a thing may fill, since there is a number beside it.</summary>
    private const float MostWidth = 0.9f;

    /// <summary>
    /// A thing of many colours is drawn in front of two others. For each of the three: its left edge, top edge and size, as shares of the picture.
    /// </summary>
    private static readonly (float X, float Y, float Size)[] Bunch = [(0, 0.01f, 0.6f), (0.4f, 0.01f, 0.6f), (0.11f, 0.19f, 0.78f)];

    /// <summary>If less of a thing is tinted than this, its colour doesn't matter to the player: it may be just a scarf or a flag.</summary>
    private const float TellingShare = 0.3f;

    /// <summary>The place of the alpha value among a pixel's four bytes.</summary>
    private const int Alpha = 3;

    /// <summary>The direction of the light: from the upper left, as in drawn pictures.</summary>
    private static readonly Vector3 PortraitLight = Vector3.Normalize(new Vector3(-0.55f, 0.93f, 0.09f));

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>A lone thing's picture for the canvas, drawn when it is first seen; its size is in canvas units.</summary>
    public Sprite PortraitOf(string shape, Color? tint = null, float size = 110)
    {
        var paint = tint ?? Color.White;
        var name = FormattableString.Invariant($"portrait {shape} {paint.R:0.00} {paint.G:0.00} {paint.B:0.00} {size}");
        var atlas = _host.Part<SpriteAtlas>();
        if (atlas.Find(name) is { } known)
            return known;
        var (drawn, image) = (ShapeOf(shape), (SKImage?)null);
        return atlas.Bake(name, new Vector2(size), 0, default, canvas =>
            canvas.DrawImage(image ??= DrawPortrait(drawn, paint), new SKRect(0, 0, size, size), Smooth));
    }

    /// <summary>A thing that comes in many colours stands before two others: alone, its colour would seem to be the only right one.</summary>
    public Sprite PortraitOf(string shape, IReadOnlyList<Color> tints, int shown, float size)
    {
        var thing = PortraitOf(shape, tints[shown], size);
        if (tints.Count < Bunch.Length || MeshOf(shape).TintedShare() < TellingShare)
            return thing;
        Sprite[] bunch =
        [
            PortraitOf(shape, tints[(shown + tints.Count / 3) % tints.Count], size),
            PortraitOf(shape, tints[(shown + 2 * tints.Count / 3) % tints.Count], size),
            thing,
        ];
        return _host.Part<SpriteAtlas>().Bake($"{thing.Name} in any colour", new Vector2(size), 0, default, canvas =>
        {
            foreach (var (place, one) in Bunch.Zip(bunch))
            {
                canvas.Save();
                canvas.Translate(place.X * size, place.Y * size);
                canvas.Scale(place.Size);
                one.Draw!(canvas);
                canvas.Restore();
            }
        });
    }

    private SKImage DrawPortrait(BoardShape shape, Color tint)
    {
        using var sketch = new RenderPicture(PortraitPixels, PortraitPixels);
        using var picture = new RenderPicture(PortraitPixels, PortraitPixels);
        var gpu = _gpu ??= new BoardGpu();
        var finer = shape.Fine?.Invoke();
        var box = (finer ?? shape.Mesh).Bounds;
        var camera = PortraitCamera(box);
        using var fine = finer != null ? new GpuMesh(finer) : null;
        sketch.MakeSharp();
        sketch.DrawInto(() => DrawAlone(gpu.Sketch, () =>
        {
            gpu.Sketch.Set("middle", Vector3.Distance(camera.Position, box.Center));
            gpu.Sketch.Set("depth", box.Size.Length());
        }));
        picture.DrawInto(() => DrawAlone(gpu.Drawn, () =>
        {
            gpu.Drawn.Set("toLight", PortraitLight);
            gpu.Drawn.Texture("sketch", 1, sketch.Texture);
        }));
        using var large = picture.ToImage();
        return Outline(large);

        void DrawAlone(BoardShader shader, Action prepare)
        {
            Raylib.ClearBackground(new Raylib_cs.Color(0, 0, 0, 0));
            BeginSolid();
            Begin(shader, camera.ViewProjection);
            shader.Set("eye", camera.Position);
            prepare();
            Draw(fine ?? shape.Whole.Gpu, [new Instance(Matrix4x4.Identity, tint)]);
            EndSolid();
        }
    }

    /// <summary>Small, and as if drawn with a pen, since it stands beside pictures that are.</summary>
    private static SKImage Outline(SKImage large)
    {
        const int inside = KeptPixels - 2 * PortraitOutline;
        using var thing = new SKBitmap(large.Info.WithSize(inside, inside));
        var seen = SeenPart(large);
        var scale = MathF.Min(inside / MathF.Max(seen.Width / MostWidth, seen.Height), inside * MathF.Sqrt(MostRoom / (seen.Width * seen.Height)));
        var (width, height) = (seen.Width * scale, seen.Height * scale);
        var room = SKRect.Create((inside - width) / 2, (inside - height) / 2, width, height);
        using (var drawing = new SKCanvas(thing))
        {
            drawing.Clear();
            drawing.DrawImage(large, seen, room, Smooth);
        }
        using var picture = SKImage.FromBitmap(thing);
        using var ink = InkAround(picture);
        using var whole = new SKBitmap(large.Info.WithSize(KeptPixels, KeptPixels));
        using var canvas = new SKCanvas(whole);
        using var smooth = Blurred(OutlineEase, cut: 0.5f);
        using var within = new SKPaint { BlendMode = SKBlendMode.SrcIn };
        canvas.Clear();
        canvas.SaveLayer(smooth);
        // Moves the picture by whole pixels, so that it stays sharp without sampling.
        foreach (var way in MeshBuilder.Circle(PortraitOutline, 20))
            canvas.DrawImage(picture, PortraitOutline + MathF.Round(way.X), PortraitOutline + MathF.Round(way.Y), SKSamplingOptions.Default);
        canvas.Restore();
        canvas.DrawImage(ink, 0, 0, SKSamplingOptions.Default, within);
        canvas.DrawImage(picture, PortraitOutline, PortraitOutline, SKSamplingOptions.Default);
        return SKImage.FromBitmap(whole);
    }

    /// <summary>Draws the outline. Each part of the thing has its own colour there: green around a leaf, red around an apple.</summary>
    private static SKImage InkAround(SKImage thing)
    {
        using var ink = new SKBitmap(thing.Info.WithSize(KeptPixels, KeptPixels));
        using var canvas = new SKCanvas(ink);
        canvas.Clear();
        using var spread = Blurred(InkReach, cut: 0.02f);
        canvas.DrawImage(thing, PortraitOutline, PortraitOutline, SKSamplingOptions.Default, spread);
        ink.Pixels = Array.ConvertAll(ink.Pixels, InkFor);
        return SKImage.FromBitmap(ink);
    }

    /// <summary>
    /// Blurs a shape, and cuts it off where less than this opacity is left. At 0.5, straight edges stay in place, and corners become round.
    /// </summary>
    private static SKPaint Blurred(float reach, float cut)
    {
        var steep = 6 / cut;
        using var edge = SKColorFilter.CreateColorMatrix([1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, steep, 0.5f - steep * cut]);
        using var blur = SKImageFilter.CreateBlur(reach, reach);
        return new SKPaint { ImageFilter = SKImageFilter.CreateColorFilter(edge, blur) };
    }

    /// <summary>
    /// Returns the part of the picture with the thing, without the empty room around it. So a flat thing gets as large as a tall one.
    /// </summary>
    private static SKRect SeenPart(SKImage image)
    {
        using var bitmap = SKBitmap.FromImage(image);
        var pixels = bitmap.GetPixelSpan();
        var (left, top, right, bottom) = (image.Width, image.Height, 0, 0);
        for (var y = 0; y < image.Height; y++)
        {
            for (var x = 0; x < image.Width; x++)
            {
                if (pixels[y * bitmap.RowBytes + x * bitmap.BytesPerPixel + Alpha] > 0)
                {
                    left = Math.Min(left, x);
                    top = Math.Min(top, y);
                    right = Math.Max(right, x + 1);
                    bottom = Math.Max(bottom, y + 1);
                }
            }
        }
        return left < right ? new SKRect(left, top, right, bottom) : image.Info.Rect;
    }

    /// <summary>A dark shade of what it surrounds, as drawn pictures have it; what has hardly any colour gets violet.</summary>
    private static SKColor InkFor(SKColor part)
    {
        var color = new Vector3(part.Red, part.Green, part.Blue);
        var (least, most) = (MathF.Min(color.X, MathF.Min(color.Y, color.Z)) / 2, MathF.Max(color.X, MathF.Max(color.Y, color.Z)));
        if (most == 0)
            return part;
        // Removes the white that the light has added.
        color = (color - new Vector3(least)) / (most - least);
        var colorful = 1 - MathF.Min(color.X, MathF.Min(color.Y, color.Z));
        var violet = new Vector3(0x3B, 0x1C, 0x6E) / 255;
        var ink = Vector3.Lerp(violet, color * Vector3.SquareRoot(color) * new Vector3(0.68f, 0.5f, 0.56f), MathF.Min(1, 2.2f * colorful));
        return ((SKColor)new SKColorF(ink.X, ink.Y, ink.Z)).WithAlpha(part.Alpha);
    }

    /// <summary>A camera that looks from a little above, as near as possible with the whole thing in view.</summary>
    private static BoardCamera PortraitCamera(Bounds box)
    {
        var camera =
            new BoardCamera { Screen = new Vector2(PortraitPixels), Pitch = 42, FieldOfView = 16, Target = box.Center, Width = box.Size.Length() };
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (var corner = 0; corner < 8; corner++)
        {
            var side = new Vector3(corner & 1, corner >> 1 & 1, corner >> 2);
            var at = camera.ToScreen(box.Min + box.Size * side) / PortraitPixels;
            min = Vector2.Min(min, at);
            max = Vector2.Max(max, at);
        }
        var middle = camera.RayAt((min + max) / 2 * PortraitPixels);
        camera.Target = middle.Origin + middle.Direction * Vector3.Distance(middle.Origin, box.Center);
        camera.Width *= MathF.Max(max.X - min.X, max.Y - min.Y) * 1.0f;
        return camera;
    }
}
