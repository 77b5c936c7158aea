/*
 * Shows one gift as a picture with its amount. Initialize sets the text through SetText, which
 * subclasses can override and which ends in Write, and then the picture for the gift's kind and
 * type. Bounce scales a container around the picture, so it doesn't disturb the size that
 * SetSprite gives the image.
 */
using Data;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.Gift.Scripts;

/// <summary>Any gift: its picture, and how much of it.</summary>
public class SimpleGiftDataViewer : Component
{
    private const float Size = 130;

    private readonly RewardAmount countText;
    private readonly Image image;
    /// <summary>
    /// Holds the image but not the amount, so the text keeps its size during a bounce.
    /// </summary>
    private readonly SceneObject imageContainer;
    private Movement? scaleTweener;

    /// <summary>
    /// Read only in SetSprite, so it must be set before the gift is.
    /// </summary>
    public float imageSizeMultiplier = 1;

    /// <summary>A time in its largest unit, not as a clock.</summary>
    public bool isSecondsToOneLetterFormatEnable;

    public SimpleGiftDataViewer()
    {
        var picture = Group(Size, Size, imageContainer = Group(Size, Size, (image = Icon("gift", Size)).At(0, 0)).At(0, 0));
        countText = new(picture, Size);
        Group(Size, Size, picture, countText.SceneObject).With(this);
    }

    public void Initialize(GiftData gift)
    {
        SetText(gift);
        SetSprite(Picture(GiftPictures.Of(gift.giftType, gift.type)));
    }

    /// <summary>Shows the gift's amount; a gift without one shows none.</summary>
    public virtual void SetText(GiftData gift)
    {
        // An amount of 0 or less counts as none.
        Write(gift.amount >= 1 ? TextOf(gift) : null);
    }

    /// <summary>Shows the text, or none for null.</summary>
    protected void Write(string? amount)
    {
        countText.IsShown = amount != null;
        countText.Write(amount ?? "");
        countText.Arrange(Size, isBeside: false);
    }

    public void SetSprite(Sprite sprite)
    {
        image.Sprite = sprite;
        // Follows the sprite's own size, not the constant: 100 by 80 with a multiplier of 1.5
        // becomes 150 by 120.
        Placing.RectOf(image).Size = sprite.Size * imageSizeMultiplier;
    }

    /// <param name="curve">The size over the share of the time.</param>
    public void Bounce(float duration, AnimationCurve curve)
    {
        // Otherwise an earlier bounce and the new one would both write the scale.
        ClearTweens();
        scaleTweener = Move.Value(0, 1, duration, share => imageContainer.Transform.LocalScale = new Vector3(curve.Evaluate(share))).For(SceneObject);
    }

    public void ClearTweens() => scaleTweener?.Kill();

    /// <summary>
    /// The unit of the amount depends on the kind: seconds in the first group, minutes in the
    /// second, a plain count in the rest. So 30 is half a minute of LimitlessLife, but half an hour
    /// of LimitedBooster.
    /// </summary>
    private string TextOf(GiftData gift) => gift.giftType switch
    {
        GiftType.LimitlessLife or GiftType.PreBoosterTime or GiftType.MultiplierBy2 => isSecondsToOneLetterFormatEnable
            ? DurationNamingConvention.SecondsToOneLetterFormat(gift.amount)
            : DurationNamingConvention.SecondToDuration(gift.amount),
        GiftType.LimitedBooster or GiftType.NewLimitedPrebooster => new DurationFormatterFromMinute(false).Format(gift.amount),
        _ => $"x{new CoinFormatter().Format(gift.amount)}",
    };
}
