using System.Numerics;
using System.Runtime.InteropServices;

namespace Nelvora.Engine.Boards;

public sealed partial class BoardRenderer
{
    /// <summary>The area of the board in the shadow map, and how far the camera may move before a new one is drawn.</summary>
    private const float ShadowLength = 66, ShadowWidth = 33, ShadowMargin = 4, PartsPerSecond = 30;

    private static readonly Vector3 Nowhere = new(float.MaxValue);

    private Vector3 _shadowCenter = Nowhere;
    private double _shadowTime = double.NegativeInfinity;
    private bool _areShadowsOld = true;
    private Matrix4x4 _shownLight, _nextLight;
    private int _shadowParts, _shadowItems;
    private Action? _drawShadows;

    /// <summary>Things that have begun to move since the last frame, and where they stood.</summary>
    private readonly List<(BoardShape Shape, Matrix4x4 Pose)> _risen = [];

    /// <summary>A new map is begun when it is due, and drawn a part in each picture.</summary>
    private void RefreshShadows()
    {
        if (_shadowParts == Quality.ShadowParts)
            ShowShadows();
        LiftShadows();
        var way = Vector3.Distance(Camera.Target, _shadowCenter);
        // Things that have just become visible can't wait.
        var isFarOff = way > 2 * ShadowMargin;
        if (isFarOff || _shadowParts == 0)
        {
            var isDue = _areShadowsOld && _host.Clock.UnscaledNow - _shadowTime >= Quality.ShadowsEverySeconds;
            if (way <= ShadowMargin && !isDue)
                return;
            _areShadowsOld = false;
            _shadowCenter = Camera.Target;
            _shadowTime = _host.Clock.UnscaledNow;
            _shadowParts = 0;
            _shadowItems = _items.Count;
            _nextLight = LightView(_shadowCenter, MathF.Max(Camera.Distance / 69.5f, 0.2f));
        }
        // A slow machine draws more of it in each picture, or shadows would come long after their things.
        var until = isFarOff
            ? Quality.ShadowParts
            : Math.Min(_shadowParts + 1 + (int)(_host.Clock.UnscaledDelta * PartsPerSecond), Quality.ShadowParts);
        while (_shadowParts < until)
            DrawShadows(_shadowParts++);
        // Otherwise, the map is drawn with the next frame. A view that needs it in the same frame waits for it.
        if (isFarOff)
            ShowShadows();
    }

    private void ShowShadows()
    {
        _shadowParts = 0;
        _shownLight = _nextLight;
        _gpu!.Shadows.Show(_nextLight);
    }

    /// <summary>
    /// Removes the shadows of things that have begun to move. Otherwise, they would stay on the ground as dark spots until the next map is drawn.
    /// </summary>
    private void LiftShadows()
    {
        if (_risen.Count == 0)
            return;
        foreach (var shape in _shapes.Values)
            shape.Clear();
        foreach (var (shape, pose) in _risen)
        {
            if (shape.IsUsed)
                shape.Shadow.Instances.Add(new Instance(pose, Color.White));
        }
        _risen.Clear();
        GatherForms(isGround: false);
        Wipe(isShown: true, _shownLight);
        if (_shadowParts > 0)
            Wipe(isShown: false, _nextLight);
    }

    /// <summary>Clears the map, so that the light reaches everything.</summary>
    private void Wipe(bool isShown, Matrix4x4 light) =>
        _gpu!.Shadows.Mend(isShown, () => DrawDepths(light * Matrix4x4.CreateScale(1, 1, 0) * Matrix4x4.CreateTranslation(0, 0, 1)));

    /// <summary>Some drivers keep a map's triangles until the next one is drawn, so an empty map is drawn once the board has gone.</summary>
    private void ForgetShadows()
    {
        if (IsShown || _shadowCenter == Nowhere)
            return;
        _shadowCenter = Nowhere;
        _shadowParts = 0;
        EmptyShadows();
    }

    private void EmptyShadows()
    {
        for (var map = 0; map < 2; map++)
        {
            _gpu!.Shadows.Draw(Quality.ShadowSize, isBegun: true, static () => { });
            _gpu.Shadows.Show(_nextLight);
        }
    }

    private Matrix4x4 LightView(Vector3 center, float zoom) =>
        Matrix4x4.CreateLookAtLeftHanded(center + Look.ToLight * 60, center, Vector3.UnitZ)
        * Matrix4x4.CreateOrthographicLeftHanded(ShadowWidth * zoom, ShadowLength * zoom, 10, 110);

    /// <summary>Draws one part of the things, not one part of the map: sorted by kind, each kind is drawn in one call.</summary>
    private void DrawShadows(int part)
    {
        foreach (var shape in _shapes.Values)
            shape.Clear();
        var lit = new Frustum(_nextLight);
        var (from, to) = (_shadowItems * part / Quality.ShadowParts, _shadowItems * (part + 1) / Quality.ShadowParts);
        // The items may have been removed since the map was begun.
        foreach (ref var item in CollectionsMarshal.AsSpan(_items)[Math.Min(from, _items.Count)..Math.Min(to, _items.Count)])
        {
            if (!item.IsShown || item.IsAwake || item.Shape.IsGround)
                continue;
            // A thing that has just come to rest would otherwise lie in the old shadow of its own last place.
            FollowLeader(ref item);
            var box = item.Shape.Mesh.Bounds.Moved(item.Pose);
            if (lit.Sees(box))
                item.Shape.Shadow.Instances.Add(new Instance(item.Pose, item.Tint));
        }
        GatherForms(isGround: false);
        _gpu!.Shadows.Draw(Quality.ShadowSize, isBegun: part == 0, _drawShadows ??= () => DrawDepths(_nextLight));
    }

    private void DrawDepths(Matrix4x4 light)
    {
        _gpu!.Depth.Use();
        _gpu.Depth.Set("viewProjection", light);
        foreach (var form in _forms)
            Draw(form);
    }
}
