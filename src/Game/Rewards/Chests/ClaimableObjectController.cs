/*
 * Builds a card from a picture and a label, and brings it to the player in one of two ways. After
 * Initialize has set the gift and both positions, ActivateWithAnimation shows the card later and
 * slides it from the first to the last. Or HideAmount takes the number away from a card already
 * shown, and CountUp brings it back.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Motion;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Views;

/// <summary>A card with the picture and amount of one gift. It can slide to its place.</summary>
public abstract class ClaimableObjectController : Component
{
    public const float Width = 200;

    private const float Waits = 0.9f, Slides = 0.5f, Counts = 0.5f;

    /// <summary>A little too far, then back.</summary>
    protected static readonly AnimationCurve ActivateAnimationCurve = new(new(0, 0, 3, 3), new(0.7f, 1.08f), new(1, 1));

    protected readonly Image image;
    protected readonly LocalizedText text;
    protected Vector3 firstPosition, lastPosition;

    private GiftData _gift = new();

    protected ClaimableObjectController(string picture)
    {
        Group(
            Width,
            Width,
            Contaiener = Group(Width, Width, image = Icon(picture, Width).At(0, 0), text = Label("", Number.At(78), Width).Bottom(-70)))
            .With(this);
    }

    /// <summary>Holds all that is seen of it.</summary>
    public SceneObject Contaiener { get; }

    public virtual void Prepaire(Vector3 position)
    {
        Placing.RectOf(this).AnchoredPosition = new Vector2(position.X, position.Y);
        Deactivate();
    }

    public virtual void Initialize(GiftData giftData, Vector3 firstPosition, Vector3 lastPosition)
    {
        _gift = giftData;
        this.firstPosition = firstPosition;
        this.lastPosition = lastPosition;
        text.SetNonLocalizedText(TextOf(giftData));
    }

    /// <summary>
    /// Turns on the object and its contents, whereas Deactivate turns off the contents alone. The
    /// object that the animations belong to thus stays active while the card is hidden.
    /// </summary>
    public void Activate() => SceneObject.Active = Contaiener.Active = true;
    public void Deactivate() => Contaiener.Active = false;

    /// <summary>Appears after a while and slides to its place.</summary>
    public void ActivateWithAnimation(float animationDelay)
    {
        // The card appears and sets off at the same moment. With an animationDelay of 0.3 that is
        // after 1.2 s, and it arrives after 1.7 s.
        var delay = animationDelay + Waits;
        var place = Placing.RectOf(this);
        place.AnchoredPosition = new Vector2(firstPosition.X, firstPosition.Y);
        Move.Sequence().For(SceneObject).Unscaled().InsertCall(delay, Activate);
        place.AnchoredTo(new Vector2(lastPosition.X, lastPosition.Y), Slides).Ease(ActivateAnimationCurve).Delay(delay);
    }

    /// <summary>The number comes later, by itself.</summary>
    public void HideAmount() => text.Whole.Active = false;

    /// <summary>The number counts up to its end. Durations are shown without counting.</summary>
    public async Task CountUp()
    {
        text.Whole.Active = true;
        // Coins run from 1, or from 0 if there are none, to their amount in half a second; the
        // cast cuts fractions, so 249.9 reads as 249. Other kinds grow from 0.3 to full size
        // instead.
        if (_gift.giftType == GiftType.Coin)
            await Move.Value(
                MathF.Min(1, _gift.amount), _gift.amount, Counts,
                amount => text.SetNonLocalizedText(TextOf(new GiftData((int)amount, 0, GiftType.Coin))))
                .Ease(Ease.OutQuad)
                .For(SceneObject);
        else
            await Placing.RectOf(text.Whole).ScaleTo(1, Counts / 2).From(new Vector3(0.3f)).Ease(Ease.OutBack);
    }

    /// <summary>
    /// Called by Initialize and at each step of the coin count. An override must therefore manage
    /// with a gift that has just an amount and a kind.
    /// </summary>
    protected virtual string TextOf(GiftData gift) => GiftPictures.AmountOf(gift);
}
