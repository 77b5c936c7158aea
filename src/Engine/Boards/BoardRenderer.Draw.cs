using System.Numerics;
using System.Runtime.InteropServices;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    /// <summary>The share of a lamp's cone in which its light grows to full strength.</summary>
    private const float LampSoftness = 0.35f;
    private static readonly Vector3 Night = new(0.72f, 0.78f, 1.1f);
    private static readonly Color Shade = new(0.08f, 0.03f, 0.17f);

    /// <summary>A rim needs less detail than the thing inside it: its mesh may be this much coarser.</summary>
    private const float OutlineDetail = 0.5f;

    /// <summary>For each unit of distance.</summary>
    private const float OutlineWidth = 0.0009f, OutlineEdge = 0.0005f;
    private const float GoldWidth = 0.0034f, GlowWidth = 0.0062f, GlowBeat = 1.1f;
    private static readonly Color Gold = Color.Hex("FFB81F"), Glow = Color.Hex("FFE27A"), Red = Color.Hex("FF4560");
    private static readonly Color OutlineLight = Color.Hex("FFF4D2"), OutlineShade = new(0.3f, 0.14f, 0.3f, 0.5f);

    /// <summary>Passed as the radius when nothing is to be cut off the rim.</summary>
    private const float Whole = 100;

    /// <summary>As a share of the thing's own width. The middle of higher things is far from the ground.</summary>
    private const float ShadeSize = 0.8f, HighestTouch = 2.4f;

    /// <summary>
    /// Things that are flatter than Bulky get a weaker shade, but never less than LeastBulk: without any, they would seem to float.
    /// </summary>
    private const float Bulky = 1.6f, LeastBulk = 0.5f;

    private readonly List<ShapeForm> _gpuFloor = [];
    private readonly List<Instance> _blobs = [];
    private readonly Instance[] _one = [new Instance(Matrix4x4.Identity, Color.White)];
    private readonly List<ShapeForm> _forms = [];
    private BoardGpu? _gpu;
    private SoftEdges? _softEdges;
    private readonly Sharpness _sharpness = new();
    private readonly Burial _burial = new();

    /// <summary>The picture's share of the window's width.</summary>
    private float _share = 1;
    private GpuMesh? _ribbons;
    private bool _isFloorNew;

    public void Dispose()
    {
        foreach (var shape in _shapes.Values)
            shape.Dispose();
        foreach (var mesh in _gpuFloor)
            mesh.Dispose();
        _ribbons?.Dispose();
        Prints.Dispose();
        _gpu?.Dispose();
        _softEdges?.Dispose();
    }

    private void Draw()
    {
        if (!IsShown || _host.Window is not { } window)
            return;
        Camera.Screen = window.Size;
        _gpu ??= new BoardGpu();
        DrawCalls = TrianglesDrawn = 0;
        Rlgl.DrawRenderBatchActive();
        UploadFloor();
        foreach (var shape in _shapes.Values)
            shape.Prepare();
        RefreshShadows();
        if (GameWindow.HasGraphicsCard)
        {
            DrawBoard();
            return;
        }
        if (window.SavesFinely)
        {
            SoftEdges.DrawFinely(window.Size, DrawBoard);
            return;
        }
        _share = _sharpness.Next(window, Camera, Quality.Coarsest);
        (_softEdges ??= new SoftEdges()).Draw(window.Size, _share, DrawBoard);
    }

    private void DrawBoard()
    {
        var view = Camera.ViewProjection;
        Collect(new Frustum(view));
        BeginSolid();
        DrawGround(view);
        PaintMeanwhile();
        DrawItems(view);
        DrawEffects(view);
        EndSolid();
    }

    /// <summary>Other cores paint the ground while this one works out the things on it.</summary>
    private static void PaintMeanwhile()
    {
        if (!GameWindow.HasGraphicsCard)
            OpenGl.Paint();
    }

    private static void BeginSolid()
    {
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        // Seen in a world whose z points away, front faces run clockwise.
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
        Rlgl.DisableColorBlend();
    }

    private static void EndSolid()
    {
        Rlgl.SetCullFace(1);
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthTest();
        Rlgl.ActiveTextureSlot(1);
        Rlgl.DisableTexture();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableShader();
    }

    private void DrawItems(Matrix4x4 view)
    {
        GatherForms(isGround: false);
        Begin(_gpu!.Items, view);
        foreach (var form in _forms)
            Draw(form);
        PaintMeanwhile();
        DrawOutlines(view);
        Begin(_gpu.Items, view);
        foreach (var form in _forms)
            Draw(form.Gpu, CollectionsMarshal.AsSpan(form.Rimmed));
        DrawHiddenHole(view);
        Begin(_gpu.Falling, view);
        _gpu.Falling.Set("growth", RimGrowth);
        foreach (var form in _forms)
            Draw(form.Gpu, CollectionsMarshal.AsSpan(form.AtRim));
    }

    /// <summary>Draws all outlines before the things, so that things that touch have a common outline.</summary>
    private void DrawOutlines(Matrix4x4 view)
    {
        var shader = _gpu!.Outlines;
        Rlgl.EnableColorBlend();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableDepthMask();
        Begin(shader, view);
        var beat = 0.5f + 0.5f * MathF.Sin(Now * MathF.Tau / GlowBeat);
        DrawLine(GlowWidth, Glow with { A = 0.25f + 0.3f * beat }, static form => form.PointedOut);
        DrawLine(GoldWidth + OutlineEdge, OutlineShade, static form => form.PointedOut);
        DrawLine(GoldWidth, Gold, static form => form.PointedOut);
        // The light line is seen on whatever is colourful, and its dark edge on snow.
        DrawLine(OutlineWidth + OutlineEdge, OutlineShade, static form => form.PointedOut);
        DrawLine(OutlineWidth, OutlineLight, static form => form.PointedOut);
        DrawLine(GoldWidth + OutlineEdge, OutlineShade, static form => form.Barred);
        DrawLine(GoldWidth, Red, static form => form.Barred);
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();

        void DrawLine(float width, Color line, Func<ShapeForm, List<Instance>> outlined)
        {
            shader.Set("swelling", width);
            shader.Set("line", new Vector4(line.R, line.G, line.B, line.A));
            foreach (var form in _forms)
            {
                if (outlined(form) is { Count: > 0 } instances)
                    Draw(form.Outline, CollectionsMarshal.AsSpan(instances));
            }
        }
    }

    private void GatherForms(bool isGround)
    {
        _forms.Clear();
        foreach (var shape in _shapes.Values)
        {
            if (shape.IsGround == isGround)
                shape.GatherInto(_forms);
        }
    }

    /// <summary>Transparent things are drawn last, from far to near.</summary>
    private void DrawEffects(Matrix4x4 view)
    {
        if (Effects.IsEmpty)
            return;
        Rlgl.EnableColorBlend();
        Rlgl.DisableBackfaceCulling();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableDepthMask();
        Begin(_gpu!.Trails, view);
        if (Effects.Ribbons(Camera.Position) is { Length: > 0 } ribbons)
            Draw((_ribbons ??= new GpuMesh(quads: 800)).Fill(ribbons), _one);
        Begin(_gpu.Puffs, view);
        foreach (var (isSoft, isStar) in (ReadOnlySpan<(bool, bool)>)[(true, false), (false, false), (false, true)])
        {
            _gpu.Puffs.Set("softness", isSoft ? 0.9f : 0.12f);
            _gpu.Puffs.Set("roundness", isStar ? 0.62f : 2);
            Draw(_gpu.Plane, Effects.Puffs(isSoft, isStar, Camera));
        }
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
        Rlgl.EnableBackfaceCulling();
    }

    private void Begin(BoardShader shader, Matrix4x4 view)
    {
        shader.Use();
        shader.Set("viewProjection", view);
        shader.Set("eye", Camera.Position);
        shader.Set("toLight", Look.ToLight);
        shader.Set("hole", new Vector4(HoleCenter, ShowsHole ? HoleRadius : 0.0001f));
        shader.Set("holeDeep", Look.HoleDeep);
        shader.Set("toShadows", _gpu!.Shadows.Lookup);
        shader.Set("texels", Quality.ShadowSize);
        SetLamp(shader, Lamp ?? new SpotLight(Vector3.UnitY * 100, Vector3.Zero) { Strength = 0, Surroundings = 1 });
        shader.Texture("shadows", 1, _gpu!.Shadows.Texture);
    }

    /// <summary>Whatever is the same for all pixels is worked out here.</summary>
    private static void SetLamp(BoardShader shader, in SpotLight lamp)
    {
        var (edge, shadow) = (MathF.Cos(lamp.Angle * MathF.PI / 360), lamp.Surroundings);
        shader.Set("lamp", new Vector4(lamp.Place, edge));
        shader.Set("lampWay", new Vector4(Vector3.Normalize(lamp.Target - lamp.Place), 1 / (LampSoftness * (1 - edge))));
        shader.Set("lampColor", new Vector3(lamp.Color.R, lamp.Color.G, lamp.Color.B) * lamp.Strength);
        shader.Set("surroundings", Vector3.Lerp(Night, Vector3.One, shadow) * shadow);
    }

    private void Draw(ShapeForm form) => Draw(form.Gpu, CollectionsMarshal.AsSpan(form.Instances));

    private void Draw(GpuMesh mesh, ReadOnlySpan<Instance> instances)
    {
        if (instances.IsEmpty)
            return;
        mesh.Draw(instances);
        DrawCalls++;
        TrianglesDrawn += mesh.Triangles * instances.Length;
    }

    /// <summary>Only sends visible things to the graphics card.</summary>
    private void Collect(Frustum frustum)
    {
        foreach (var shape in _shapes.Values)
            shape.Clear();
        _blobs.Clear();
        ItemsDrawn = 0;
        // How large a unit is seen in the middle of the picture; nearer things are larger.
        var (pixels, ahead, eye) = (_share * Camera.Screen.X / Camera.Width * Camera.Distance, Camera.Forward, Camera.Position);
        var turn = Idling.TurnAt(_host.Clock.Now);
        var radius = ShowsHole ? HoleRadius : 0;
        var fall = new Vector2(-Look.ToLight.X, -Look.ToLight.Z) / Look.ToLight.Y;
        var (teetering, sinking) = (new Teetering(HoleCenter, radius, _host.Clock.Now), new Sinking(HoleCenter, radius));
        var wave = new GroundWave(HoleCenter, radius, (float)(_host.Clock.Now - _waveSent));
        foreach (ref var item in CollectionsMarshal.AsSpan(_items))
        {
            if (!item.IsShown)
                continue;
            FollowLeader(ref item);
            if (item.ShadowOnly)
                continue;
            var (shape, stands) = (item.Shape, item.Pose);
            var box = shape.Mesh.Bounds.Moved(stands);
            if (item.IsLoose && wave.IsRunning)
                stands = wave.Lift(stands, box);
            if (!frustum.Sees(box))
                continue;
            if (shape.IsGround)
            {
                shape.Whole.Instances.Add(new Instance(shape.Idle.Move(item.Pose, turn), item.Tint with { A = item.Flow }));
                continue;
            }
            var size = new Vector3(stands.M11, stands.M12, stands.M13).Length();
            var pose = item.IsAwake
                ? sinking.Move(teetering.Lean(stands, box, item.FirmSince), box) : shape.Idle == Idle.None ? stands : shape.Idle.Move(stands, turn);
            var distance = Vector3.Dot(box.Center - eye, ahead);
            var width = size * (shape.Mesh.Bounds.Size.X + shape.Mesh.Bounds.Size.Z) / 4;
            var isAtRim = shape.HasShade && sinking.IsAtRim(box, width);
            if (isAtRim && item.FirmSince != null)
            {
                _burial.Add(box, width, eye, HoleCenter, radius);
                isAtRim = _burial.Shine == 0;
            }
            var overhang = isAtRim && item.IsAwake ? sinking.Overhang(box, width) : null;
            var (isOutlined, unit) = (item.IsPointedOut && overhang == null && !sinking.IsFalling(box), pixels * size / distance);
            var (form, instance) = (shape.FormFor(unit), new Instance(pose, isAtRim ? item.Tint with { A = overhang ?? Whole } : item.Tint));
            // A rim covers whatever was drawn before it.
            (isAtRim ? form.AtRim : isOutlined || item.IsBarred ? form.Rimmed : form.Instances).Add(instance);
            if (isOutlined)
                shape.OutlineFor(unit * OutlineDetail).PointedOut.Add(instance);
            if (item.IsBarred)
                shape.OutlineFor(unit * OutlineDetail).Barred.Add(instance);
            ItemsDrawn++;
            if (!shape.HasShade || sinking.IsFalling(box))
                continue;
            // Below it the ground is darker, the more so the lower it lies.
            if (box.Center.Y < HighestTouch)
                AddShade(shape, stands, box, fall / 2, 0.55f * (1 - MathF.Max(box.Center.Y, 0) / HighestTouch));
            // The map holds nothing that moves. From high up its shadow would darken places that are far from where it lands.
            if (item.IsAwake)
                AddShade(shape, stands, box, fall, 0.25f * (1 - Math.Clamp(box.Min.Y / HighestShade, 0, 1)));
        }
        _burial.Advance(_host.Clock.Delta);
    }

    private void FollowLeader(ref Item item)
    {
        if (item.Followed is not { } leader || leader.Version == item.FollowedVersion)
            return;
        item.Pose = leader.WorldMatrix;
        item.FollowedVersion = leader.Version;
        if (!item.IsAwake)
            InvalidateShadows();
    }

    /// <summary>
    /// A soft spot as wide and long as the thing is, however it is turned. Each unit of its height reaches so far along the ground.
    /// </summary>
    private void AddShade(BoardShape shape, Matrix4x4 pose, Bounds box, Vector2 fall, float strength)
    {
        var bulk = Math.Clamp(box.Size.Y / Bulky, LeastBulk, 1);
        var size = shape.Mesh.Bounds.Size * (ShadeSize * (0.6f + 0.4f * bulk));
        Vector2 OnGround(float x, float y, float z) => new Vector2(x, z) + fall * y;
        var (a, b, c) = (
            OnGround(pose.M11, pose.M12, pose.M13) * size.X,
            OnGround(pose.M21, pose.M22, pose.M23) * size.Y,
            OnGround(pose.M31, pose.M32, pose.M33) * size.Z);
        // The shadow of a ball that was stretched along these three.
        var width = MathF.Sqrt(a.X * a.X + b.X * b.X + c.X * c.X);
        var skew = (a.X * a.Y + b.X * b.Y + c.X * c.Y) / width;
        var length = MathF.Sqrt(MathF.Max(a.Y * a.Y + b.Y * b.Y + c.Y * c.Y - skew * skew, 0));
        var place = OnGround(box.Center.X, box.Center.Y, box.Center.Z);
        _blobs.Add(new Instance(
            new Matrix4x4(width, 0, skew, 0, 0, 1, 0, 0, 0, 0, length, 0, place.X, ShadeHeight, place.Y, 1),
            Shade with { A = strength * bulk }));
    }
}
