using System.Numerics;
using System.Runtime.InteropServices;
using Nelvora.Engine.Hosting;
using Raylib_cs;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    /// <summary>The rim lies over whatever is flat on the floor, and so do shades.</summary>
    private const float WaterHeight = -1.25f, RimHeight = 0.08f, ShadeHeight = 0.075f;

    /// <summary>Plain ones first: rugs and paths hide much of the others.</summary>
    private static readonly GroundPattern[] _patterns = [.. Enum.GetValues<GroundPattern>().Reverse()];

    private readonly List<ShapeForm> _gpuFloor = [];
    private readonly List<Instance> _blobs = [];
    private readonly Instance[] _one = [new Instance(Matrix4x4.Identity, Color.White)];
    private readonly List<ShapeForm> _forms = [];
    private BoardGpu? _gpu;
    private SoftEdges? _softEdges;
    private readonly Sharpness _sharpness = new();
    private GpuMesh? _ribbons;
    private bool _isFloorNew;

    public void Dispose()
    {
        foreach (var shape in _shapes)
            shape.Dispose();
        foreach (var mesh in _gpuFloor)
            mesh.Dispose();
        _ribbons?.Dispose();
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
        foreach (var shape in _shapes)
            shape.Prepare();
        RefreshShadows();
        if (GameWindow.HasGraphicsCard)
            DrawBoard();
        else
            (_softEdges ??= new SoftEdges()).Draw(window.Size * _sharpness.Next(window, Quality.Coarsest), DrawBoard);
    }

    private void DrawBoard()
    {
        var view = Camera.ViewProjection;
        Collect(new Frustum(view));
        LookForShore();
        BeginSolid();
        DrawGround(view);
        DrawBlobs(view);
        DrawItems(view);
        DrawEffects(view);
        EndSolid();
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

    private void DrawGround(Matrix4x4 view)
    {
        var gpu = _gpu!;
        GatherForms(isGround: true);
        _forms.AddRange(_gpuFloor);
        foreach (var pattern in _patterns)
            DrawFloor(pattern, view);
        Begin(gpu.Water, view);
        gpu.Water.Set("water", Look.Water);
        gpu.Water.Set("waterLight", Look.WaterLight);
        gpu.Water.Set("time", (float)(_host.Clock.Now % 1000));
        Draw(gpu.Plane, [new Instance(Matrix4x4.CreateScale(Camera.Distance * 1.8f) * Matrix4x4.CreateTranslation(Camera.Target with { Y = WaterHeight }), Color.White)]);
        if (!ShowsHole || HoleRadius <= 0)
            return;
        var place = Matrix4x4.CreateScale(HoleRadius) * Matrix4x4.CreateTranslation(HoleCenter);
        Begin(gpu.Hole, view);
        gpu.Hole.Set("holeTop", Look.HoleTop);
        Draw(gpu.Tube, [new Instance(place, Color.White)]);
        Rlgl.EnableColorBlend();
        // The shader comes after it: a change of the blending switches any shader off.
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Begin(gpu.Rim, view);
        gpu.Rim.Set("gauge", Gauge);
        Draw(gpu.Ring, [new Instance(place * Matrix4x4.CreateTranslation(0, RimHeight, 0), Color.White)]);
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();
    }

    private void DrawItems(Matrix4x4 view)
    {
        Begin(_gpu!.Items, view);
        GatherForms(isGround: false);
        foreach (var form in _forms)
            Draw(form);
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
                isBegun = true;
            }
            Draw(form);
        }
    }

    private void GatherForms(bool isGround)
    {
        _forms.Clear();
        foreach (var shape in _shapes)
        {
            if (shape.IsGround == isGround)
                shape.GatherInto(_forms);
        }
    }

    /// <summary>What is seen through, last of all and from far to near.</summary>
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
        foreach (var isSoft in (ReadOnlySpan<bool>)[true, false])
        {
            _gpu.Puffs.Set("softness", isSoft ? 0.9f : 0.12f);
            Draw(_gpu.Plane, Effects.Puffs(isSoft, Camera));
        }
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
        Rlgl.EnableBackfaceCulling();
    }

    private void DrawBlobs(Matrix4x4 view)
    {
        if (_blobs.Count == 0)
            return;
        Rlgl.EnableColorBlend();
        Raylib.BeginBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableDepthMask();
        Begin(_gpu!.Blobs, view);
        Draw(_gpu.Plane, CollectionsMarshal.AsSpan(_blobs));
        Rlgl.EnableDepthMask();
        Raylib.EndBlendMode();
        Rlgl.DisableColorBlend();
    }

    private void Begin(BoardShader shader, Matrix4x4 view, Matrix4x4? lightView = null)
    {
        shader.Use();
        shader.Set("viewProjection", view);
        shader.Set("eye", Camera.Position);
        shader.Set("toLight", Look.ToLight);
        shader.Set("hole", new Vector4(HoleCenter, ShowsHole ? HoleRadius : 0.0001f));
        shader.Set("holeDeep", Look.HoleDeep);
        shader.Set("land", _land);
        shader.Set("landAt", _landAt);
        shader.Set("lightView", lightView ?? _gpu!.Shadows.View);
        var lamp = Lamp ?? new SpotLight(Vector3.Zero, Vector3.UnitY) { Strength = 0, Surroundings = 1 };
        shader.Set("lamp", new Vector4(lamp.Place, 0));
        shader.Set("lampWay", new Vector4(Vector3.Normalize(lamp.Target - lamp.Place), MathF.Cos(lamp.Angle * MathF.PI / 360)));
        shader.Set("lampColor", new Vector4(new Vector3(lamp.Color.R, lamp.Color.G, lamp.Color.B) * lamp.Strength, lamp.Surroundings));
        shader.Set("texel", 1f / Quality.ShadowSize);
        shader.Texture("shadows", 1, _gpu!.Shadows.Texture);
    }

    private void Draw(ShapeForm form) => Draw(form.Gpu, CollectionsMarshal.AsSpan(form.Instances));

    private void Draw(GpuMesh mesh, ReadOnlySpan<Instance> instances)
    {
        mesh.Draw(instances);
        DrawCalls++;
        TrianglesDrawn += mesh.Triangles * instances.Length;
    }

    /// <summary>Only what the camera sees is sent to the card.</summary>
    private void Collect(Frustum frustum)
    {
        foreach (var shape in _shapes)
            shape.Clear();
        _blobs.Clear();
        ItemsDrawn = 0;
        // How large a unit is seen in the middle of the picture; nearer things are larger.
        var (pixels, ahead, eye) = (Camera.Screen.X / Camera.Width * Camera.Distance, Camera.Forward, Camera.Position);
        foreach (ref var item in CollectionsMarshal.AsSpan(_items))
        {
            if (!item.IsShown)
                continue;
            FollowLeader(ref item);
            if (item.ShadowOnly)
                continue;
            var shape = _shapes[item.Shape];
            var box = shape.Mesh.Bounds.Moved(item.Pose);
            if (!frustum.Sees(box))
                continue;
            if (shape.IsGround)
            {
                shape.Whole.Instances.Add(new Instance(item.Pose, item.Tint with { A = item.Flow }));
                continue;
            }
            var size = new Vector3(item.Pose.M11, item.Pose.M12, item.Pose.M13).Length();
            shape.FormFor(pixels * size / Vector3.Dot(box.Center - eye, ahead)).Instances.Add(new Instance(item.Pose, item.Tint));
            ItemsDrawn++;
            if (!shape.HasShade || box.Min.Y < -0.2f)
                continue;
            if (box.Min.Y < 1.5f)
                AddBlob(box);
            if (item.IsAwake)
                AddShade(box);
        }
    }

    private void FollowLeader(ref Item item)
    {
        if (item.Followed is not { } leader || leader.Version == item.FollowedVersion)
            return;
        (item.Pose, item.FollowedVersion) = (leader.WorldMatrix, leader.Version);
        if (!item.IsAwake)
            InvalidateShadows();
    }

    /// <summary>Where an item touches the ground it is darker, the more so the lower it stands.</summary>
    private void AddBlob(Bounds box)
    {
        var size = box.Size * 0.61f;
        var alpha = 0.36f * (1 - Math.Clamp(box.Min.Y / 1.5f, 0, 1));
        var place = Matrix4x4.CreateScale(size.X, 1, size.Z) * Matrix4x4.CreateTranslation(box.Center.X, ShadeHeight, box.Center.Z);
        _blobs.Add(new Instance(place, new Color(0, 0, 0, alpha)));
    }

    /// <summary>Stands for the shadow that the map doesn't hold of what moves: as long as the item is high, and farther off the higher it flies.</summary>
    private void AddShade(Bounds box)
    {
        var away = new Vector3(-Look.ToLight.X, 0, -Look.ToLight.Z) / Look.ToLight.Y;
        var (width, center) = ((box.Size.X + box.Size.Z) * 0.3f, box.Center + away * box.Center.Y);
        var place = Matrix4x4.CreateScale(width, 1, width + away.Length() * box.Extents.Y)
            * Matrix4x4.CreateRotationY(MathF.Atan2(away.X, away.Z)) * Matrix4x4.CreateTranslation(center.X, ShadeHeight, center.Z);
        _blobs.Add(new Instance(place, new Color(0, 0, 0, 0.32f)));
    }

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
