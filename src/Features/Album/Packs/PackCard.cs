using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>A card out of a pack. It lies face down until it is turned; then a mark says whether the player had it.</summary>
internal sealed class PackCard : Component
{
    private const float MarkHeight = 78;

    /// <summary>How the cards below it lie, in degrees.</summary>
    private static readonly float[] Fan = [-9, 9];

    private readonly SceneObject _body, _back, _face, _mark;
    private readonly SceneObject[] _others;
    private readonly ParticleSystem _stars;

    /// <param name="data">The card.</param>
    /// <param name="set">The card's set.</param>
    /// <param name="spare">How many of this card the player had before; 0 for a new card.</param>
    /// <param name="height">The card's height on the table.</param>
    public PackCard(CardViewData data, SetViewData set, int spare, float height)
    {
        Data = data;
        Set = set;
        IsNew = spare == 0;
        var width = CardWidth * height / CardHeight;
        _back = Group(width, height).At(0, 0);
        _back.Add(new Image { Sprite = Picture("albumCardBack") });
        _face = NewFace(height).SceneObject;
        // The mark counts these.
        _others = [.. Fan.Take(spare).Select(angle => NewFace(height).SceneObject.Turn(angle))];
        _mark = (IsNew ? Tag("New!", 168, Red, MarkHeight) : Tag($"+{spare}", 118, Blue, MarkHeight)).Whole.At(0, height / 2 - 6).Off();
        _body = Group(width, height, [.. _others, _back, _face, _mark]).At(0, 0);
        _body.Add(new Floating(height: 9, seconds: 3.2f, phase: Random.Shared.NextSingle()));
        var burst = Group(0, 0).At(0, 0);
        burst.Add(_stars = Firework(Color.Hex("FFD84A")));
        Group(width, height, _body, burst).With(this);
    }

    public CardViewData Data { get; }
    public SetViewData Set { get; }

    /// <summary>The player had none of it.</summary>
    public bool IsNew { get; }

    private CardView NewFace(float height)
    {
        var face = new CardView().Resize(height);
        var shown = Data.Copy();
        shown.IsNew.Value = false;
        face.Initialize(shown, Set.SetColor, showDuplicatesBadge: false, showMissingCardFrame: false, isClickable: false).Forget();
        return face.At(0, 0).Off();
    }

    public async Task Reveal(float seconds)
    {
        var body = Placing.RectOf(_body);
        AlbumSounds.Play(SoundFxType.TileClick);
        if (IsNew)
            _stars.Play();
        await Move.Value(0, MathF.PI, seconds, angle =>
        {
            var (height, side) = MathF.SinCos(angle);
            _back.Active = side > 0;
            _face.Active = side <= 0;
            // Halfway it is nearest to the eye.
            body.MotionScale = new(MathF.Abs(side) * (1 + 0.1f * height), 1 + 0.1f * height);
        }).Ease(Ease.InOutQuad).For(SceneObject);
        if (IsDestroyed)
            return;
        foreach (var (i, other) in _others.Index())
        {
            other.Active = true;
            _ = PartMotion.Of(other).Angle(0, 0.25f).From(-Fan[i]).Ease(Ease.OutBack);
        }
        _ = PartMotion.Of(_mark).Scale(1, 0.25f).From(System.Numerics.Vector2.Zero).Ease(Ease.OutBack);
    }
}
