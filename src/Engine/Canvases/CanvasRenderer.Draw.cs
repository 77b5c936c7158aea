/*
 * Draws the canvases once for each camera, in order of camera depth, to the screen or into the
 * camera's own picture. For each canvas that the camera sees, it walks down the tree: parents come
 * before children, and each node hands its transparency, greyness and masks on to those below.
 * Graphics draw themselves with one shared brush, which is set up again for each of them. What the
 * batch has gathered is flushed at the end of each camera, before the next one sets another screen
 * size.
 */
using System.Diagnostics;
using System.Numerics;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Raylib_cs;

namespace Nelvora.Engine.Canvases;

public sealed partial class CanvasRenderer
{
    private readonly record struct Look(float Alpha, byte MaskA, byte MaskB, bool IsGrey);

    /// <summary>How long the last frame took to prepare, without the graphics card's work.</summary>
    public TimeSpan MeshTime { get; private set; }

    private void Draw()
    {
        var start = Stopwatch.GetTimestamp();
        // Asking for the camera creates it.
        _ = ScreenCamera;
        // Cameras with a greater depth are drawn later, and so on top. The sort isn't stable, so
        // equal depths have no fixed order.
        _cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        var canvases = SortedCanvases();
        _batch.Begin(ScreenSize);
        foreach (var camera in _cameras)
        {
            if (camera.Target is { } target)
                DrawInto(target, camera, canvases);
            else
                Draw(camera, canvases, ScreenSize);
        }
        MeshTime = Stopwatch.GetElapsedTime(start) - _batch.FlushTime;
    }

    // A method of its own: the closure would otherwise be made in every frame.
    private void DrawInto(RenderPicture target, ViewCamera camera, List<Canvas> canvases) =>
        target.DrawInto(() => Draw(camera, canvases, target.Size));

    private void Draw(ViewCamera camera, List<Canvas> canvases, Vector2 size)
    {
        _batch.SetScreen(size);
        if (camera.Clear == ClearMode.Color)
            Raylib.ClearBackground(new Raylib_cs.Color(camera.Background.R, camera.Background.G, camera.Background.B, camera.Background.A));
        Matrix4x4.Invert(camera.Transform.WorldMatrix, out var view);
        var toPixels = camera.ToPixels;
        foreach (var canvas in canvases)
        {
            if (CameraOf(canvas) != camera || !camera.Sees(canvas.SceneObject))
                continue;
            _brush.ForgetWords();
            // The walk starts at the canvas itself, so the transparency of its parents is gathered
            // upwards first. Masks above it are not carried over.
            Draw(canvas.SceneObject, canvas, new Look(AlphaAbove(canvas.SceneObject), 0, 0, IsGrey: false), view, toPixels);
            _batch.EndCanvas();
        }
        _batch.Flush();
    }

    /// <summary>
    /// The look is passed by value, so what a node changes reaches its children but not its
    /// siblings.
    /// </summary>
    private void Draw(SceneObject node, Canvas group, Look look, in Matrix4x4 view, in Matrix3x2 toPixels)
    {
        if (!node.Active || node.Transform is not RectTransform rect)
            return;
        // A disabled inner canvas hides its whole branch, and one with its own sorting isn't drawn
        // as part of this group. The group's own canvas is exempt, or it would skip itself.
        if (node != group.SceneObject && node.Get<Canvas>() is { } inner && (!inner.Enabled || inner.OverrideSorting))
            return;
        look = look with { Alpha = AlphaOf(node, rect, look.Alpha), IsGrey = look.IsGrey || rect.IsGrey };
        // Ends the whole branch, so even a group below that ignores its parents stays hidden.
        if (look.Alpha <= 0.002f)
            return;
        // The order matters: from the node to the world, to the camera, then without depth to
        // pixels.
        var toScreen = Flatten(rect.WorldMatrix * view) * toPixels;
        Mask? mask = null;
        foreach (var component in node.Components)
        {
            if (component is Graphic { IsActiveAndEnabled: true } graphic)
                Draw(graphic, look, toScreen);
            else if (component is Mask { IsActiveAndEnabled: true } found)
                mask = found;
        }
        // Set only after the node's own graphics are drawn, so the mask cuts just the children.
        // The two innermost masks are kept: with A, B and C nested, graphics below C get C and B.
        if (mask != null)
            look = look with { MaskA = MaskFor(rect, mask, toScreen), MaskB = look.MaskA };
        for (var i = 0; i < node.ChildCount; i++)
            Draw(node.Child(i), group, look, view, toPixels);
    }

    private void Draw(Graphic graphic, Look look, in Matrix3x2 toScreen)
    {
        _brush.ToScreen = toScreen;
        _brush.Alpha = look.Alpha;
        _brush.MaskA = look.MaskA;
        _brush.MaskB = look.MaskB;
        _brush.IsGrey = look.IsGrey || graphic.IsGrey;
        graphic.Draw(_brush);
    }

    private byte MaskFor(RectTransform rect, Mask mask, Matrix3x2 toScreen)
    {
        var box = rect.Rect;
        if (mask.Oval is not { } oval)
            return _batch.PushMask(Matrix3x2.CreateTranslation(box.Center) * toScreen, box.Size / 2, mask.Radius, softness: mask.Softness);
        // A circle, pressed flat.
        var size = Vector2.Max(oval.HalfSize, new Vector2(0.01f));
        // Scaling comes before moving, or the offset would be squashed too. Half sizes of 200 and
        // 50 give a circle of radius 200, scaled by 0.25 in height. The lower limit prevents a
        // division by zero.
        return _batch.PushMask(
            Matrix3x2.CreateScale(1, size.Y / size.X) * Matrix3x2.CreateTranslation(box.Center + oval.Middle) * toScreen,
            new Vector2(size.X), size.X, oval.IsWindow);
    }

    /// <summary>
    /// With 0.5 from above, a group of 0.8 gives 0.4, or 0.8 if it ignores its parents; the
    /// rectangle's own two factors count either way.
    /// </summary>
    private static float AlphaOf(SceneObject node, RectTransform rect, float above) =>
        rect.MotionAlpha * rect.OuterAlpha
        * (node.Get<CanvasGroup>() is { Enabled: true } group ? (group.IgnoreParentGroups ? 1 : above) * group.Alpha : above);

    /// <summary>The transparency that a canvas with its own sorting order inherits from its parents; 0 if one of them is hidden.</summary>
    private static float AlphaAbove(SceneObject node) =>
        node.Parent is not { Transform: RectTransform rect } parent ? 1
        : parent.Get<Canvas>() is { Enabled: false } ? 0
        : AlphaOf(parent, rect, AlphaAbove(parent));

    /// <summary>The camera looks straight on: depth changes nothing, a turned card becomes narrower.</summary>
    private static Matrix3x2 Flatten(in Matrix4x4 m) => new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);
}
