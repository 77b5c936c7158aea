/*
 * Turns the engine's colours into Skia paints and draws with them. Plain, Line, Down, DownLine,
 * Around and Blur each make a new paint; Round, Shape and Oval use it for one stroke and dispose
 * it. So a paint is written straight into the drawing call, and must not be kept for a second one.
 * Paths are not disposed here and can be drawn again.
 */
using Nelvora.Engine;
using SkiaSharp;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>The few strokes of which all drawn art consists.</summary>
public static class Paints
{
    /// <summary>
    /// The cast cuts decimals off, so the added half rounds: 0.5 gives 127.5 + 0.5 = 128. Channels
    /// have to lie between 0 and 1 to fit into a byte.
    /// </summary>
    public static SKColor Sk(this Color color) =>
        new((byte)(color.R * 255 + 0.5f), (byte)(color.G * 255 + 0.5f), (byte)(color.B * 255 + 0.5f), (byte)(color.A * 255 + 0.5f));

    public static SKPaint Plain(Color color) => new() { IsAntialias = true, Color = color.Sk() };

    public static SKPaint Line(Color color, float width) => new()
    {
        IsAntialias = true,
        Color = color.Sk(),
        IsStroke = true,
        StrokeWidth = width,
        StrokeJoin = SKStrokeJoin.Round,
        StrokeCap = SKStrokeCap.Round,
    };

    /// <summary>The colours at equal distances, from one height to another.</summary>
    public static SKPaint Down(float top, float bottom, params ReadOnlySpan<Color> colors) =>
        new() { IsAntialias = true, IsDither = true, Shader = Shade(new SKPoint(0, top), new SKPoint(0, bottom), colors) };

    public static SKPaint DownLine(float width, float top, float bottom, params ReadOnlySpan<Color> colors) =>
        new() { IsAntialias = true, IsStroke = true, StrokeWidth = width, Shader = Shade(new SKPoint(0, top), new SKPoint(0, bottom), colors) };

    /// <summary>
    /// The first colour is in the middle and the last at the radius, and goes on beyond it. To
    /// leave no visible edge, end with a transparent one.
    /// </summary>
    public static SKPaint Around(float x, float y, float radius, params ReadOnlySpan<Color> colors) => new()
    {
        IsAntialias = true,
        IsDither = true,
        Shader = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, ToSk(colors), SKShaderTileMode.Clamp),
    };

    public static SKPaint Blur(Color color, float blur) => new()
    {
        IsAntialias = true,
        Color = color.Sk(),
        MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur),
    };

    /// <summary>Draws once and lets the paint go.</summary>
    public static void Round(this SKCanvas canvas, float left, float top, float right, float bottom, float radius, SKPaint paint)
    {
        // Corners can't be rounder than half the shorter side: for 7 by 36, at most 3.5. The outer
        // Max keeps the radius from falling below 0 if the sides are swapped.
        radius = MathF.Max(MathF.Min(radius, MathF.Min(right - left, bottom - top) / 2), 0);
        canvas.DrawRoundRect(new SKRect(left, top, right, bottom), radius, radius, paint);
        paint.Dispose();
    }

    public static void Shape(this SKCanvas canvas, SKPath path, SKPaint paint)
    {
        canvas.DrawPath(path, paint);
        paint.Dispose();
    }

    /// <summary>
    /// The point is the middle, while width and height are whole ones; Skia wants radii, hence the
    /// halves.
    /// </summary>
    public static void Oval(this SKCanvas canvas, float x, float y, float width, float height, SKPaint paint)
    {
        canvas.DrawOval(x, y, width / 2, height / 2, paint);
        paint.Dispose();
    }

    /// <summary>Written as the path of a vector picture.</summary>
    public static SKPath Path(FormattableString commands) => SKPath.ParseSvgPathData(FormattableString.Invariant(commands));

    private static SKShader Shade(SKPoint from, SKPoint to, ReadOnlySpan<Color> colors) =>
        SKShader.CreateLinearGradient(from, to, ToSk(colors), SKShaderTileMode.Clamp);

    private static SKColor[] ToSk(ReadOnlySpan<Color> colors)
    {
        var result = new SKColor[colors.Length];
        for (var i = 0; i < colors.Length; i++)
            result[i] = colors[i].Sk();
        return result;
    }
}
