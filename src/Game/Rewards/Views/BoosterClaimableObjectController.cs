/*
 * Draws a booster gift as a picture with its amount below. The constructor builds a placeholder
 * icon and an empty label, and Initialize fills both from the gift, after the base class has
 * stored the positions.
 */
using System.Numerics;
using Data;
using Modules.Booster.Scripts;
using Nelvora.Engine.Canvases;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Rewards.Views;

/// <summary>So many of one booster.</summary>
public sealed class BoosterClaimableObjectController : ClaimableObjectController
{
    private readonly Image boosterImage;
    private readonly LocalizedText boosterText;

    public BoosterClaimableObjectController() =>
        Group(200, 240, boosterImage = Icon("gift", 170).At(0, 30), boosterText = Label("", Number, 200).Bottom(0)).With(this);

    public override void Initialize(GiftData giftData, Vector3 firstPosition, Vector3 lastPosition)
    {
        base.Initialize(giftData, firstPosition, lastPosition);
        boosterImage.Sprite = (BoosterType)giftData.type switch
        {
            BoosterType.Compass => Picture("compass"),
            BoosterType.TimeFreeze => Picture("timeFreeze"),
            BoosterType.SizeIncrease => Picture("sizeIncrease"),
            BoosterType.Magnet => Picture("magnet"),
            _ => null,
        };
        // A type other than the four above has no sprite, so the image is hidden and only the
        // amount remains. Setting this each time also brings the image back when a later gift has
        // a sprite.
        boosterImage.Enabled = boosterImage.Sprite != null;
        boosterText.SetNonLocalizedText($"{giftData.amount}");
    }
}
