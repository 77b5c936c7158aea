using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// An animal from head to foot. It breathes, looks about, blinks, waves, and now and then hops; its head, ears and arms follow a moment later.
/// In the picture's file they have the ids "head", "ears", "arm" (the raised one) and "restingArm"; what lies over the head is "front". Any other picture only breathes and hops.
/// </summary>
public sealed class Animal : Component, IEachFrame
{
    private const float Jump = 0.15f, Feet = 0.02f, HeadLate = 0.05f, EarsLate = 0.11f;
    private const float WaveSeconds = 4.6f, WaveShare = 0.42f, WaveDegrees = 17, Waves = 4;

    /// <summary>More, and its chin would leave the body.</summary>
    private const float NeckStretch = 0.012f;

    private readonly Limb _restingArm = new("restingArm", new Rect(0, 0.36f, 0.45f, 0.56f), new Vector2(0.33f, 0.63f)), _arm = new("arm", new Rect(0.54f, 0.3f, 0.46f, 0.48f), new Vector2(0.68f, 0.6f)),
        _ears = new("ears", new Rect(0, 0, 1, 0.75f), new Vector2(0.5f, 0.34f)), _face = new("head", new Rect(0, 0, 1, 0.75f), new Vector2(0.5f, 0.52f)),
        _front = new("front", new Rect(0, 0, 1, 1), new Vector2(0.5f));
    private readonly SceneObject _whole, _head, _body = Group(0, 0).Fill();
    private readonly Blinking _blinking;
    private readonly float _size, _phase;
    private readonly bool _hops;
    private string _picture = "";
    private float _glance;

    /// <summary>From one hop to the next.</summary>
    public float Seconds { get; init; } = 6.5f;

    private readonly record struct Pose(float Stretch, float Height, float Lean);

    /// <param name="phase">Two beside each other don't move alike.</param>
    /// <param name="hops">Not who is sad, asleep, or sits.</param>
    /// <param name="carried">Lies before the body, and behind what is in "front".</param>
    public Animal(float size, float phase, bool hops = true, SceneObject? carried = null)
    {
        (_size, _phase, _hops) = (size, phase, hops);
        _body.Add(new Image());
        _head = Group(0, 0, _ears.Image, _face.Image).Fill();
        Placing.RectOf(_head).Pivot = new Vector2(0.5f, 0.47f);
        _blinking = _face.Image.SceneObject.Add(new Blinking(phase));
        _whole = Group(size, size, _restingArm.Image, _arm.Image, _body, _head);
        if (carried != null)
            _whole.Add(carried);
        var place = Group(size, size, _whole.Add(_front.Image.SceneObject).Bottom(0).Stays()).With(this);
        Placing.RectOf(place).Pivot = new Vector2(0.5f, Feet);
    }

    public void Show(string picture)
    {
        if (_picture == picture)
            return;
        _picture = picture;
        var parts = PartsOf(picture);
        var body = _body.Get<Image>()!.Sprite = Without(picture, _size, "restingArm", "arm", "head", "front");
        var room = body.Size * (_size / MathF.Max(body.Size.X, body.Size.Y));
        Placing.RectOf(_whole).SizeDelta = room;
        foreach (var (limb, name) in ((Limb, string)[])[(_restingArm, "restingArm"), (_arm, "arm"), (_ears, "ears"), (_front, "front")])
        {
            if (limb.Image.SceneObject.Active = parts.Contains(name))
                limb.Show(picture, _size, room);
        }
        if (_head.Active = parts.Contains("head"))
        {
            var open = _face.Show(picture, _size, room, without: "ears");
            _blinking.Eyes = (open, parts.Contains("eyes") ? _face.WithClosedEyes(picture, _size, without: "ears") : open);
        }
        // Who holds something before his face keeps it there.
        _glance = parts.Contains("front") ? 1.5f : 5;
    }

    public void EachFrame()
    {
        var now = GameHost.Current.Clock.Now;
        var (body, head, ears) = (PoseAt(now), PoseAt(now - HeadLate), PoseAt(now - EarsLate));
        var rect = (RectTransform)Transform;
        (rect.MotionScale, rect.MotionOffset, rect.MotionAngle) = (new Vector2(1 - body.Stretch * 0.6f, 1 + body.Stretch), new Vector2(0, body.Height * Jump * _size), body.Lean);

        var fall = head.Height - body.Height;
        var neck = Placing.RectOf(_head);
        // It is harder than the body.
        neck.MotionScale = new Vector2((1 - head.Stretch * 0.25f) / (1 - body.Stretch * 0.6f), (1 + head.Stretch * 0.45f) / (1 + body.Stretch));
        neck.MotionOffset = new Vector2(0, _size * Math.Clamp(fall * 0.06f, -0.03f, NeckStretch));
        neck.MotionAngle = 1.5f * (head.Lean - body.Lean) + _glance * Glance(now);

        var flutter = Math.Clamp(ears.Height - body.Height, -0.7f, 0.7f);
        _ears.Place.MotionScale = new Vector2(1, 1 + 0.2f * flutter);
        _ears.Place.MotionAngle = Math.Clamp(ears.Lean - head.Lean - _glance * 0.6f * (Glance(now) - Glance(now - EarsLate * 2)), -4, 4);
        _restingArm.Place.MotionAngle = -34 * flutter - 2.5f * (1 + MathF.Sin((float)(now % Seconds) * 2 * MathF.Tau / Seconds));
        _arm.Place.MotionAngle = 16 * flutter + Wave(now);
    }

    /// <summary>To one side, and after a while to the other.</summary>
    private float Glance(double moment) => MathF.Pow(MathF.Sin((float)((moment / Seconds * 1.5 + _phase) % 1) * MathF.Tau), 3);

    private float Wave(double moment)
    {
        var time = (float)((moment / WaveSeconds + _phase + 1) % 1) / WaveShare;
        return time < 1 ? WaveDegrees * MathF.Sin(time * Waves * MathF.Tau) * MathF.Sin(time * MathF.PI) : 0;
    }

    private Pose PoseAt(double moment)
    {
        var cycles = moment / Seconds + _phase;
        var share = (float)(cycles - Math.Floor(cycles));
        var (breath, sway) = (0.016f * MathF.Sin(share * 3 * MathF.Tau), 1.3f * MathF.Sin(share * 2 * MathF.Tau));
        if (!_hops)
            return new Pose(breath, 0, sway);
        var (time, side) = (share * Seconds, _phase > 0.5f ? 1 : -1);
        var stretch = Hop.StretchAt(time);
        return new Pose(breath + stretch, Hop.HeightAt(time), sway + side * 30 * stretch);
    }
}
