using System.Numerics;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    /// <summary>How much of the board the shadow map covers, and how far the camera may go before it is drawn anew.</summary>
    private const float ShadowLength = 66, ShadowWidth = 33, ShadowMargin = 4;

    private static readonly Vector3 Nowhere = new(float.MaxValue);

    private Matrix4x4 _lightView = Matrix4x4.Identity;
    private Vector3 _shadowCenter = Nowhere;
    private double _shadowTime = double.NegativeInfinity;
    private bool _areShadowsOld = true;

    private void RefreshShadows()
    {
        var center = Camera.Target;
        var hasMoved = Vector3.Distance(center, _shadowCenter) > ShadowMargin;
        var isDue = _host.Clock.UnscaledNow - _shadowTime >= Quality.ShadowsEverySeconds;
        if (!hasMoved && !(_areShadowsOld && isDue))
            return;
        (_areShadowsOld, _shadowCenter, _shadowTime) = (false, center, _host.Clock.UnscaledNow);
        _lightView = LightView(center, MathF.Max(Camera.Distance / 69.5f, 0.2f));
        DrawShadows();
    }

    /// <summary>
    /// Some drivers keep all triangles of a map until the next one is drawn: once the board has gone, an empty one frees them.
    /// </summary>
    private void ForgetShadows()
    {
        if (IsShown || _shadowCenter == Nowhere)
            return;
        _shadowCenter = Nowhere;
        _gpu!.DrawIntoShadows(Quality.ShadowSize, static () => { });
    }

    private Matrix4x4 LightView(Vector3 center, float zoom) =>
        Matrix4x4.CreateLookAtLeftHanded(center + Look.ToLight * 60, center, Vector3.UnitZ)
        * Matrix4x4.CreateOrthographicLeftHanded(ShadowWidth * zoom, ShadowLength * zoom, 10, 110);

    private void DrawShadows()
    {
        foreach (var shape in _shapes)
            shape.Instances.Clear();
        var lit = new Frustum(_lightView);
        foreach (ref var item in CollectionsMarshal.AsSpan(_items))
        {
            var shape = _shapes[item.Shape];
            if (item.IsShown && !item.IsAwake && !shape.IsGround && lit.Sees(shape.Mesh.Bounds.Moved(item.Pose)))
                shape.Instances.Add(new Instance(item.Pose, item.Tint));
        }
        _gpu!.DrawIntoShadows(Quality.ShadowSize, () =>
        {
            _gpu.Depth.Use();
            _gpu.Depth.Set("viewProjection", _lightView);
            foreach (var shape in _shapes)
            {
                if (shape.Instances.Count > 0)
                    Draw(shape.Gpu ??= new GpuMesh(shape.Mesh), CollectionsMarshal.AsSpan(shape.Instances));
            }
        });
    }
}
