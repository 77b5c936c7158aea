/*
 * Builds the placeholder under two template names, the first of which AsyncImage uses by default.
 * Both give the same ring, an Image with a baked picture and a LoadingCircle that starts at once.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens.Moving;
using SkiaSharp;

namespace UI;

/// <summary>The rotating ring that is shown while pictures load.</summary>
public static class DefaultLoaders
{
    [Template("UI/Loaders/DefaultLoader_UI")] public static SceneObject ForImages() => Ring(80);
    [Template("UI/Loaders/DefaultLoader_SpriteRenderer")] public static SceneObject ForWorld() => Ring(80);

    public static SceneObject Ring(float size)
    {
        var ring = new SceneObject("Loader", new RectTransform { SizeDelta = new(size) });
        ring.Add(new Image { Sprite = Picture });
        ring.Add(new LoadingCircle(ring.Transform) { PlaysAtOnce = true });
        return ring;
    }

    private static Sprite Picture => GameHost.Current.Part<SpriteAtlas>().Bake("loader", new(100), 0, default, static canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 15, StrokeCap = SKStrokeCap.Round };
        for (var i = 0; i < 10; i++)
        {
            // The opacity rises from 25 to 232 over the ten arcs, so the ring has a faint and a
            // bright end.
            paint.Color = SKColors.White.WithAlpha((byte)(25 + i * 23));
            using var arc = new SKPathBuilder();
            // Arcs of 20 degrees start every 30. The last ends at 290, which leaves a wider gap
            // before the first.
            arc.AddArc(new SKRect(12, 12, 88, 88), i * 30, 20);
            using var path = arc.Detach();
            canvas.DrawPath(path, paint);
        }
    });
}
