using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// An animal from head to foot. It looks about, blinks and waves; when it breathes and acts (<see cref="Breathing"/>), its head, ears and arms follow a moment later.
/// In the picture's file they have the ids "head", "ears", "arm" (the raised one) and "restingArm"; what lies over the head is "front".
/// A "face" within the head turns to where the animal looks; of its "mouth" and its "laugh" one is seen.
/// </summary>
public sealed class Animal : Component, IEachFrame
{
    private const float HeadLate = 0.05f, EarsLate = 0.11f, GlanceSeconds = 4.3f;
    private const float FaceTurn = 0.034f, FaceOrbit = 0.16f;
    private const float WaveSeconds = 4.6f, WaveShare = 0.42f, WaveDegrees = 17, Waves = 4;

    private const float BlowSeconds = 0.42f, BlowDegrees = 62;

    /// <summary>More, and its chin would leave the body.</summary>
    private const float NeckStretch = 0.012f;

    private readonly Limb _restingArm = new("restingArm", new Rect(0, 0.36f, 0.45f, 0.56f), new Vector2(0.33f, 0.63f)), _arm = new("arm", new Rect(0.54f, 0.3f, 0.46f, 0.48f), new Vector2(0.68f, 0.6f)),
        _ears = new("ears", new Rect(0, 0, 1, 0.75f), new Vector2(0.5f, 0.34f)), _skull = new("head", new Rect(0, 0, 1, 0.75f), new Vector2(0.5f, 0.52f)),
        _face = new("face", new Rect(0.15f, 0, 0.7f, 0.75f), new Vector2(0.5f, 0.35f)), _front = new("front", new Rect(0, 0, 1, 1), new Vector2(0.5f));
    private readonly SceneObject _whole, _body = Group(0, 0).Fill();
    private readonly Blinking _blinking, _faceBlinking;
    private readonly float _size, _phase;
    private float _glance, _reach;
    private double _blow = double.NegativeInfinity;

    /// <param name="phase">Two beside each other don't move alike.</param>
    /// <param name="carried">Lies before the body, and behind what is in "front".</param>
    public Animal(float size, float phase, SceneObject? carried = null)
    {
        (_size, _phase) = (size, phase);
        _body.Add(new Image());
        Head = Group(0, 0, _ears.Image, _skull.Image, _face.Image).Fill();
        Placing.RectOf(Head).Pivot = new Vector2(0.5f, 0.47f);
        (_blinking, _faceBlinking) = (_skull.Image.SceneObject.Add(new Blinking(phase)), _face.Image.SceneObject.Add(new Blinking(phase)));
        Placing.RectOf(Hand).Pivot = new Vector2(0.68f, 0.4f);
        _whole = Group(size, size, _restingArm.Image, Hand, _arm.Image, _body, Head);
        if (carried != null)
            _whole.Add(carried);
        Group(size, size, _whole.Add(_front.Image.SceneObject).Bottom(0).Stays()).With(this);
    }

    public string Picture { get; private set; } = "";

    /// <summary>A hat on it goes where it goes.</summary>
    public SceneObject Head { get; }

    /// <summary>The raised one: what is in it lies behind its paw, and goes where it goes.</summary>
    public SceneObject Hand { get; } = Group(0, 0).Fill();

    /// <summary>With what is in the raised hand.</summary>
    public void Strike() => _blow = GameHost.Current.Clock.Now;

    public void Show(string picture)
    {
        if (Picture == picture)
            return;
        Picture = picture;
        var parts = PartsOf(picture);
        var body = _body.Get<Image>()!.Sprite = Without(picture, _size, "restingArm", "arm", "head", "front");
        var room = body.Size * (_size / MathF.Max(body.Size.X, body.Size.Y));
        Placing.RectOf(_whole).SizeDelta = room;
        foreach (var (limb, name) in ((Limb, string)[])[(_restingArm, "restingArm"), (_arm, "arm"), (_ears, "ears"), (_front, "front")])
        {
            if (limb.Image.SceneObject.Active = parts.Contains(name))
                limb.Show(picture, _size, room);
        }
        if (Head.Active = parts.Contains("head"))
        {
            var hasFace = _face.Image.SceneObject.Active = parts.Contains("face");
            string[] others = hasFace ? ["ears", "face"] : ["ears"];
            var skull = _skull.Show(picture, _size, room, others);
            _blinking.Faces = (skull, parts.Contains("eyes") && !hasFace ? _skull.In(Mood.Blinking, picture, _size, others) : skull, skull);
            if (hasFace)
            {
                _faceBlinking.Faces = (_face.Show(picture, _size, room), _face.In(Mood.Blinking, picture, _size), _face.In(Mood.Laughing, picture, _size));
                _faceBlinking.Frightened = () => _face.In(Mood.Frightened, picture, _size);
            }
        }
        // Who always laughs has his arms up already.
        _reach = parts.Contains("laugh") ? 1 : 0.2f;
        // Who holds something before his face keeps it there.
        _glance = parts.Contains("front") ? 1.5f : 5;
    }

    public void EachFrame()
    {
        var (now, breathing) = (GameHost.Current.Clock.Now, SceneObject.Get<Breathing>());
        var (body, head, ears) = breathing == null ? default : (breathing.PoseAt(now), breathing.PoseAt(now - HeadLate), breathing.PoseAt(now - EarsLate));
        var neck = Placing.RectOf(Head);
        // It is harder than the body.
        neck.MotionScale = new Vector2((1 - head.Stretch * 0.25f) / (1 - body.Stretch * 0.6f), (1 + head.Stretch * 0.45f) / (1 + body.Stretch));
        neck.MotionOffset = _size * new Vector2(0.02f * head.Look, Math.Clamp((head.Height - body.Height) * 0.06f, -0.03f, NeckStretch));
        neck.MotionAngle = Math.Clamp(1.5f * (head.Lean - body.Lean), -8, 8) + head.Nod + _glance * Glance(now);
        // Its head is round: the face goes around it.
        _face.Place.MotionOffset = new Vector2(_size * (FaceTurn * head.Look + FaceOrbit * MathF.Sin(body.Turn * MathF.Tau)), 0);
        _face.Place.MotionScale = new Vector2(MathF.Max(body.Front, 0) * (1 - 0.06f * MathF.Abs(head.Look)), 1);
        _faceBlinking.Mood = body.Mood;

        var flutter = Math.Clamp(ears.Height - body.Height, -0.7f, 0.7f);
        _ears.Place.MotionScale = new Vector2(0.7f + 0.3f * MathF.Abs(body.Front), 1 + 0.2f * flutter);
        _ears.Place.MotionAngle = Math.Clamp(ears.Lean - head.Lean + _glance * 0.6f * (Glance(now - EarsLate * 2) - Glance(now)), -4, 4);
        _restingArm.Place.MotionAngle = -_reach * head.Left - 34 * flutter - 2.5f * (1 + MathF.Sin((float)(now / GlanceSeconds % 1) * MathF.Tau));
        _arm.Place.MotionAngle = Placing.RectOf(Hand).MotionAngle = _reach * head.Right + 16 * flutter + Wave(now) + Blow((float)(now - _blow) / BlowSeconds);
    }

    /// <summary>To one side, and after a while to the other.</summary>
    private float Glance(double moment) => MathF.Pow(MathF.Sin((float)((moment / GlanceSeconds + _phase) % 1) * MathF.Tau), 3);

    /// <summary>It reaches back, comes down fast, and up again.</summary>
    private static float Blow(float time) =>
        time is < 0 or > 1 ? 0 : time < 0.2f ? 0.3f * BlowDegrees * MathF.Sin(time * 5 * MathF.PI) : -BlowDegrees * MathF.Sin(MathF.Sqrt((time - 0.2f) / 0.8f) * MathF.PI);

    private float Wave(double moment)
    {
        var time = (float)((moment / WaveSeconds + _phase + 1) % 1) / WaveShare;
        return time < 1 ? WaveDegrees * MathF.Sin(time * Waves * MathF.Tau) * MathF.Sin(time * MathF.PI) : 0;
    }
}
