using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

/// <summary>
/// Shows a player as the animal that they have chosen, from head to foot. Players with a photo are shown only by that, in its frame.
/// </summary>
public sealed class PlayerFigure : Component, IEachFrame
{
    private readonly SceneObject _golden, _premium, _edge;
    private readonly Animal _animal;
    private readonly Breathing _life;
    private readonly AvatarDisplayer _photo;

    /// <param name="size">The animal's size.</param>
    /// <param name="standsStill">Otherwise the animal leaps now and then.</param>
    /// <param name="phase">Give two neighbours different phases, so that they don't move alike.</param>
    /// <param name="stance">By default the animal waves. A sulking one only looks about.</param>
    public PlayerFigure(float size, bool standsStill = false, float phase = 0.4f, Stance? stance = null)
    {
        Stance = stance;
        _golden = FramePin(Orange, 0.2f * size);
        _premium = FramePin(Pink, 0.2f * size);
        _animal = new Animal(size, phase, carried: Group(0, 0, _golden, _premium).At(0, -0.2f * size));
        _life = _animal.SceneObject.Add(
            stance == Stance.Sulking ? new Breathing(phase, hops: false) { Acts = [Act.Peek] } : Acting(phase, leaps: !standsStill));
        _edge = Group(size, size).At(0, 0).Off();
        _edge.Add(new Contour(_animal.SceneObject, Orange, 4 + 0.012f * size));
        Group(
            size,
            size,
            Body = Group(size, size, _edge, _animal.At(0, 0), _photo = new AvatarDisplayer(size * 0.72f, new AvatarIconSo(Gold)).At(0, 0)).At(0, 0))
            .With(this);
        Show(0, photo: null, 0);
    }

    /// <summary>The pose in which the animal is shown.</summary>
    public Stance? Stance { get; set; }

    /// <summary>Everything except the sign.</summary>
    public SceneObject Body { get; }

    /// <summary>True for the player's own animal, which has a golden edge to stand out among the others.</summary>
    public bool IsOwn { get; init; }

    /// <summary>A hat, which moves with the head.</summary>
    public SceneObject? Hat { get; init; }

    /// <summary>An object in the raised hand.</summary>
    public SceneObject? Tool
    {
        get;
        init
        {
            if ((field = value) != null)
                _animal.Hand.Add(field);
        }
    }

    /// <summary>A sign above the head, which is always upright.</summary>
    public SceneObject? Sign
    {
        get;
        init
        {
            if ((field = value) != null)
                SceneObject.Add(field);
        }
    }

    public void Strike() => _animal.Strike();
    public void Laugh() => _life.Play(Act.Laugh, side: 1);

    /// <summary>The animal falls, and isn't cheerful any more afterwards.</summary>
    public void Fall()
    {
        _life.Acts = [Act.Peek];
        _life.Play(Act.Fall, side: 1);
    }

    public void EachFrame()
    {
        if (Sign != null)
            Placing.RectOf(Sign).MotionOffset = _life.HeadOffset;
    }

    public void Show(int icon, string? photo, int frame)
    {
        var animals = GameHost.Current.Part<ContentResources>().Load<string[]>("avatars") ?? [];
        var hasPhoto = !string.IsNullOrEmpty(photo) || animals.Length == 0;
        _animal.SceneObject.Active = !hasPhoto;
        _photo.SceneObject.Active = hasPhoto;
        _edge.Active = IsOwn && !hasPhoto;
        _golden.Active = !hasPhoto && frame == PlayerFrames.Golden;
        _premium.Active = !hasPhoto && frame == PlayerFrames.Premium;
        if (Hat != null)
            (hasPhoto ? Body : _animal.Head).Add(Hat);
        if (Tool != null)
            (hasPhoto ? Body : _animal.Hand).Add(Tool);
        if (hasPhoto)
            _photo.Initialize(icon, frame, photo);
        else
        {
            var name = animals[icon >= 0 && icon < animals.Length ? icon : 0];
            _animal.Show(Stance?.Of(name) ?? $"{name}Standing");
        }
    }
}
