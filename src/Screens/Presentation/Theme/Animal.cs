using Nelvora.Engine;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// An animal from head to foot. It looks about, blinks and waves. When it breathes and acts (see <see cref="Breathing"/>), its head, ears and arms
/// follow a moment later. Its picture's file marks the parts with ids: "head", "ears", "arm" (the raised one), "restingArm", and "front" for things
/// that lie over the head. Cheering animals (see <see cref="Stance"/>) have a "leftArm" and a "rightArm" instead. A "face" within the head turns to
/// where the animal looks, and of "mouth" and "laugh" only one is shown.
/// </summary>
public sealed class Animal : Component, IEachFrame
{
    private const float HeadLate = 0.05f, EarsLate = 0.11f, GlanceSeconds = 4.3f;
    private const float WaveSeconds = 4.6f, WaveShare = 0.42f, WaveDegrees = 17, Waves = 4;

    private const float CheerSeconds = 0.9f, CheerDegrees = 7, ThrowDegrees = 8, FullCrouch = -0.13f;

    private const float BlowSeconds = 0.42f, BlowDegrees = 62;

    /// <summary>More, and its chin would leave the body.</summary>
    private const float NeckStretch = 0.012f;

    private const float PawsLift = 0.018f;

    private readonly Limb _restingArm = new("restingArm", new Rect(0, 0.36f, 0.45f, 0.56f), new Vector2(0.33f, 0.63f)),
        _arm = new("arm", new Rect(0.54f, 0.3f, 0.46f, 0.48f), new Vector2(0.68f, 0.6f)),
        _left = new("leftArm", new Rect(-0.06f, 0.1f, 0.48f, 0.66f), new Vector2(0.34f, 0.64f)),
        _right = new("rightArm", new Rect(0.58f, 0.1f, 0.48f, 0.66f), new Vector2(0.66f, 0.64f)),
        _front = new("front", new Rect(0, -0.1f, 1.12f, 1.1f), new Vector2(0.5f));
    private readonly SceneObject _whole, _body = Group(0, 0).Fill();
    private readonly AnimalHead _head;
    private readonly float _size, _phase;
    private float _glance, _reach;
    private double _blow = double.NegativeInfinity;

    /// <param name="phase">Two beside each other don't move alike.</param>
    /// <param name="carried">Lies before the body, and behind what is in "front".</param>
    public Animal(float size, float phase, SceneObject? carried = null)
    {
        _size = size;
        _phase = phase;
        _body.Add(new Image());
        _head = new AnimalHead(phase);
        Placing.RectOf(Hand).Pivot = new Vector2(0.68f, 0.4f);
        _whole = Group(size, size, _restingArm.Image, _left.Image, _right.Image, Hand, _arm.Image, _body, Head);
        if (carried != null)
            _whole.Add(carried);
        Group(size, size, _whole.Add(_front.Image.SceneObject).Bottom(0).Stays()).With(this);
    }

    public string Picture { get; private set; } = "";

    /// <summary>The animal's name in the list of avatars.</summary>
    public string Kind => Picture.Split("Standing")[0];

    private Limb[] Limbs => [_restingArm, _arm, _left, _right, _front];

    /// <summary>A hat on it goes where it goes.</summary>
    public SceneObject Head => _head.SceneObject;

    /// <summary>The raised hand. Things that are added to it are behind the paw, and move with it.</summary>
    public SceneObject Hand { get; } = Group(0, 0).Fill();

    /// <summary>Strikes with what is in the raised hand.</summary>
    public void Strike() => _blow = GameHost.Current.Clock.Now;

    public void Show(string picture)
    {
        if (Picture == picture)
            return;
        Picture = picture;
        var parts = PartsOf(picture);
        var body = _body.Get<Image>()!.Sprite = Without(picture, _size, [.. Limbs.Select(static limb => limb.Id), "head"]);
        var room = body.Size * (_size / MathF.Max(body.Size.X, body.Size.Y));
        Placing.RectOf(_whole).SizeDelta = room;
        foreach (var limb in Limbs)
        {
            if (limb.Image.SceneObject.Active = parts.Contains(limb.Id))
                limb.Show(picture, _size, room);
        }
        _head.Show(picture, _size, room);
        // An animal that always laughs already has its arms up.
        _reach = parts.Contains("laugh") ? 1 : 0.2f;
        // With something before its face the head turns only a little, or the face would leave the thing.
        _glance = parts.Contains("front") ? 1.5f : 5;
    }

    public void EachFrame()
    {
        var (now, breathing) = (GameHost.Current.Clock.Now, SceneObject.Get<Breathing>());
        var (body, head, ears) = breathing == null
            ? default
            : (breathing.PoseAt(now), breathing.PoseAt(now - HeadLate), breathing.PoseAt(now - EarsLate));
        var neck = _head.Place;
        // It is harder than the body.
        neck.MotionScale = new Vector2((1 - head.Stretch * 0.25f) / body.Width, (1 + head.Stretch * 0.45f) / (1 + body.Stretch));
        neck.MotionOffset = _size * new Vector2(0.02f * head.Look, Math.Clamp((head.Height - body.Height) * 0.06f, -0.03f, NeckStretch));
        neck.MotionAngle = Math.Clamp(1.5f * (head.Lean - body.Lean), -8, 8) + head.Nod + _glance * Glance(now);
        _head.Turn(head.Look, body.Mood);

        var flutter = Math.Clamp(ears.Height - body.Height, -0.7f, 0.7f);
        _head.Flutter(1 + 0.2f * flutter, Math.Clamp(ears.Lean - head.Lean + _glance * 0.6f * (Glance(now - EarsLate * 2) - Glance(now)), -4, 4));
        _restingArm.Place.MotionAngle = -_reach * head.Left - 34 * flutter - 2.5f * (1 + MathF.Sin((float)(now / GlanceSeconds % 1) * MathF.Tau));
        _arm.Place.MotionAngle = Placing.RectOf(Hand).MotionAngle = _reach * head.Right
            + 16 * flutter + Wave(now) + Blow((float)(now - _blow) / BlowSeconds);
        _front.Place.MotionOffset = new Vector2(0, PawsLift * _size * body.Paws);
        // A crouching animal takes both arms back, and throws them up as it jumps.
        var back = ThrowDegrees * Math.Clamp(head.Stretch / FullCrouch, 0, 1) - 16 * flutter;
        _left.Place.MotionAngle = Cheer(now) + back - head.Flap;
        _right.Place.MotionAngle = Cheer(now - EarsLate) - back + head.Flap;
    }

    /// <summary>Looks to one side, and after a while to the other.</summary>
    private float Glance(double moment) => MathF.Pow(MathF.Sin((float)((moment / GlanceSeconds + _phase) % 1) * MathF.Tau), 3);

    /// <summary>Swings both arms from side to side.</summary>
    private float Cheer(double moment) => CheerDegrees * MathF.Sin((float)((moment / CheerSeconds + _phase) % 1) * MathF.Tau);

    /// <summary>The arm reaches back, comes down fast, and goes up again.</summary>
    private static float Blow(float time) => time switch
    {
        < 0 or > 1 => 0,
        < 0.2f => 0.3f * BlowDegrees * MathF.Sin(time * 5 * MathF.PI),
        _ => -BlowDegrees * MathF.Sin(MathF.Sqrt((time - 0.2f) / 0.8f) * MathF.PI),
    };

    private float Wave(double moment)
    {
        var time = (float)((moment / WaveSeconds + _phase + 1) % 1) / WaveShare;
        return time < 1 ? WaveDegrees * MathF.Sin(time * Waves * MathF.Tau) * MathF.Sin(time * MathF.PI) : 0;
    }
}
