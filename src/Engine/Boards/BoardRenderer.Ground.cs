using System.Numerics;
using System.Runtime.InteropServices;
using Nelvora.Engine.Drawing;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    private const float SecondsToCool = 0.45f;

    /// <summary>The rim is above everything flat on the floor, and so are shades.</summary>
    private const float WaterHeight = -1.25f, RimHeight = 0.08f, ShadeHeight = 0.075f, HighestShade = 24;

    /// <summary>While the hole grows between these sizes, the ground gets paler. The camera rises, and the things on it look smaller.</summary>
    private const float SmallHole = 2, LargeHole = 3.8f;

    /// <summary>The opaque patterns.</summary>
    private static readonly GroundPattern[] _patterns =
    [
        .. Enum.GetValues<GroundPattern>()
            .Where(static pattern => pattern is not (GroundPattern.Surf or GroundPattern.Ornament or GroundPattern.Shade))
            .Reverse(),
    ];

    private readonly GroundPattern[] _order = new GroundPattern[_patterns.Length];
    private readonly float[] _heights = new float[_patterns.Length];

    /// <summary>These patterns never become paler: water, and signs that show a direction or a barrier.</summary>
    private static readonly GroundPattern[] _vivid = [GroundPattern.Surf, GroundPattern.Belt, GroundPattern.BeltBend, GroundPattern.Caution];

    /// <summary>
    /// The hole is kept free before anything is laid around it, and opened when all is there: no pixel of the ground has to ask where the hole is.
    /// </summary>
    private void DrawGround(Matrix4x4 view)
    {
        var hasHole = ShowsHole && HoleRadius > 0;
        if (hasHole)
            DrawOpening(view, depth: 0);
        GatherForms(isGround: true);
        _forms.AddRange(_gpuFloor);
        // The highest forms are drawn first, since they hide much of the rest.
        _forms.Sort(static (one, other) => other.Top.CompareTo(one.Top));
        OrderPatterns();
        foreach (var pattern in _order)
            DrawFloor(pattern, view);
        if (hasHole)
            DrawBrink(view);
        DrawWater(view);
        DrawSoft(view);
        DrawPrints(view);
        DrawShades(view);
        if (!hasHole)
            return;
        OpenGl.DrawsOverAll = true;
        DrawOpening(view, depth: 1);
        OpenGl.DrawsOverAll = false;
        DrawHole(view);
    }

    /// <summary>The pattern that lies lowest comes last: rugs and paths hide much of it, and what is hidden needn't be painted.</summary>
    private void OrderPatterns()
    {
        for (var i = 0; i < _order.Length; i++)
        {
            _order[i] = _patterns[i];
            _heights[i] = float.MaxValue;
            foreach (var form in _forms)
            {
                if (form.Pattern == _patterns[i])
                    _heights[i] = -form.Top;
            }
        }
        Array.Sort(_heights, _order);
    }

    private void DrawFloor(GroundPattern pattern, Matrix4x4 view)
    {
        var isBegun = false;
        foreach (var form in _forms)
        {
            if (form.Pattern != pattern)
                continue;
            if (!isBegun)
            {
                Begin(_gpu!.FloorOf(pattern), view);
                _gpu.FloorOf(pattern).Set("check", Look.CheckSize);
                _gpu.FloorOf(pattern).Set("time", Now);
                _gpu.FloorOf(pattern).Set("calm", _vivid.Contains(pattern) ? 0 : Calm);
                isBegun = true;
            }
            Draw(form);
        }
    }

    private void DrawWater(Matrix4x4 view)
    {
        var gpu = _gpu!;
        Begin(gpu.Water, view);
        gpu.Water.Set("water", Look.Water);
        gpu.Water.Set("waterLight", Look.WaterLight);
        gpu.Water.Set("time", Now);
        Draw(gpu.Plane, [
            new Instance(
                Matrix4x4.CreateScale(Camera.Distance * 1.8f) * Matrix4x4.CreateTranslation(Camera.Target with { Y = WaterHeight }),
                Color.White)]);
    }

    /// <summary>Transparent things are drawn after everything below them.</summary>
    private void DrawSoft(Matrix4x4 view)
    {
        Rlgl.EnableColorBlend();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        DrawFloor(GroundPattern.Surf, view);
        DrawFloor(GroundPattern.Ornament, view);
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();
    }

    /// <summary>Like shades, prints are below everything that lies on the floor in several layers.</summary>
    private void DrawPrints(Matrix4x4 view)
    {
        Rlgl.EnableColorBlend();
        Raylib.BeginBlendMode(BlendMode.Multiplied);
        Rlgl.DisableDepthMask();
        OpenGl.DrawsOverAll = true;
        Begin(_gpu!.Prints, view);
        foreach (var kind in Prints.SeenBy(new Frustum(view)))
            Draw(kind);
        OpenGl.DrawsOverAll = false;
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();
    }

    /// <summary>Higher ground casts a shade on lower ground, and so do things that stand on it.</summary>
    private void DrawShades(Matrix4x4 view)
    {
        Rlgl.EnableColorBlend();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableDepthMask();
        Begin(_gpu!.Shades, view);
        foreach (var form in _forms)
        {
            if (form.Pattern == GroundPattern.Shade)
                Draw(form);
        }
        // Things in several layers on the floor are higher than the shades.
        OpenGl.DrawsOverAll = true;
        Begin(_gpu.Blobs, view);
        Draw(_gpu.Plane, CollectionsMarshal.AsSpan(_blobs));
        OpenGl.DrawsOverAll = false;
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();
    }

    private void DrawOpening(Matrix4x4 view, float depth)
    {
        var gpu = _gpu!;
        Begin(gpu.Opening, view);
        gpu.Opening.Set("depth", depth);
        Draw(gpu.Plane, [new Instance(PlaceOfHole, Color.White)]);
    }

    /// <summary>Draws the strip of land around a hole that is wider than the land below it. Other land covers the strip.</summary>
    private void DrawBrink(Matrix4x4 view)
    {
        Begin(_gpu!.FloorOf(GroundPattern.Plain), view);
        Draw(_gpu.MeshOf(Brink), [
            new Instance(Matrix4x4.CreateScale(HoleRadius, 1, HoleRadius) * Matrix4x4.CreateTranslation(HoleCenter), Color.White)]);
    }

    private void DrawHole(Matrix4x4 view)
    {
        var gpu = _gpu!;
        Begin(gpu.Hole, view);
        gpu.Hole.Set("holeTop", Look.HoleTop);
        Draw(gpu.Tube, [new Instance(PlaceOfHole, Color.White)]);
        // The kerb at the shore is higher than the rim, and would cover it.
        OpenGl.DrawsOverAll = true;
        DrawRim(_gpu!.Ring, view, strength: 1, filling: 0);
        OpenGl.DrawsOverAll = false;
    }

    /// <summary>Large things and piles may hide the whole hole, so it shines through them. Things that fall in are drawn over it.</summary>
    private void DrawHiddenHole(Matrix4x4 view)
    {
        if (!ShowsHole || HoleRadius <= 0)
            return;
        OpenGl.DrawsHidden = true;
        Rlgl.DisableDepthMask();
        var shine = _burial.Shine > 0 ? _burial.Shine : 1;
        DrawRim(_gpu!.Disc, view, strength: 0.8f * shine, filling: 0.45f * shine);
        Rlgl.EnableDepthMask();
        OpenGl.DrawsHidden = false;
    }

    private void DrawRim(GpuMesh mesh, Matrix4x4 view, float strength, float filling)
    {
        var gpu = _gpu!;
        Rlgl.EnableColorBlend();
        // Set the blending first, since changing it switches the shader off.
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Begin(gpu.Rim, view);
        gpu.Rim.Set("gauge", Gauge);
        gpu.Rim.Set("growth", RimGrowth);
        gpu.Rim.Set("glow", RimGlow);
        gpu.Rim.Set("heat", MathF.Exp(-(float)(_host.Clock.Now - _rimHeated) / SecondsToCool));
        gpu.Rim.Set("strength", strength);
        gpu.Rim.Set("filling", filling);
        Draw(mesh, [new Instance(PlaceOfHole * Matrix4x4.CreateTranslation(0, RimHeight, 0), Color.White)]);
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();
    }

    /// <summary>The time starts again at 0 every 1000 seconds, since a shader's numbers become too coarse otherwise.</summary>
    private float Now => (float)(_host.Clock.Now % 1000);

    private float Calm => ShowsHole ? Math.Clamp((HoleRadius - SmallHole) / (LargeHole - SmallHole), 0, 1) : 0;

    private Matrix4x4 PlaceOfHole => Matrix4x4.CreateScale(HoleRadius) * Matrix4x4.CreateTranslation(HoleCenter);

    private void UploadFloor()
    {
        if (!_isFloorNew)
            return;
        _isFloorNew = false;
        foreach (var mesh in _gpuFloor)
            mesh.Dispose();
        _gpuFloor.Clear();
        foreach (var (pattern, part) in _floor.SelectMany(static mesh => mesh.ByPattern()))
            _gpuFloor.Add(new ShapeForm(part) { Pattern = pattern, Instances = [.. _one] });
    }
}
