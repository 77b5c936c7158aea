/*
 * Chooses and builds the card for a kind of gift. GetClaimableObjectPrefab picks the class, and
 * its constructor hands a picture to the base. Coins and endless lives keep that picture, while
 * boosters and themes look for a closer one in Initialize, once the gift is known.
 */
using Data;
using Data.GameItems;
using Modules.Gift.Scripts;
using UI;

namespace Nelvora.Game.Rewards.Views;

public sealed class CoinClaimableObjectController() : ClaimableObjectController("coinPile");

public sealed class LimitlessLifeClaimableObjectController() : ClaimableObjectController("heartEndless");

/// <summary>Shows an amount of one booster.</summary>
public sealed class BoosterClaimableObjectController() : ClaimableObjectController("gift")
{
    public override void Initialize(GiftData giftData, Vector3 firstPosition, Vector3 lastPosition)
    {
        base.Initialize(giftData, firstPosition, lastPosition);
        image.Sprite = Presentation.Theme.Pieces.Picture(GiftPictures.Of(giftData));
    }
}

/// <summary>Looks like its theme as soon as that is loaded.</summary>
public sealed class ThemeClaimableObjectController() : ClaimableObjectController("gift")
{
    public override void Initialize(GiftData giftData, Vector3 firstPosition, Vector3 lastPosition)
    {
        base.Initialize(giftData, firstPosition, lastPosition);
        // A theme without data or thumbnail keeps the picture from the constructor.
        if (ThumbnailThemeData.GetThemeDataWithThemeId(giftData.type)?.ThumbnailAsset is { } thumbnail)
            image.SceneObject.GetOrAdd<AsyncImage>().Load(thumbnail);
    }

    /// <summary>
    /// Empty, so that the label which the base fills in Initialize shows no number on a theme.
    /// </summary>
    protected override string TextOf(GiftData gift) => "";
}

/// <summary>The card for each kind of gift.</summary>
public static class ClaimableObjectPrefabContainer
{
    /// <summary>
    /// Makes a new card at each call, so callers can scale and fill it. Kinds without an arm get
    /// the booster's card.
    /// </summary>
    public static ClaimableObjectController GetClaimableObjectPrefab(GiftType kind) => kind switch
    {
        GiftType.Coin => new CoinClaimableObjectController(),
        GiftType.LimitlessLife => new LimitlessLifeClaimableObjectController(),
        GiftType.Theme => new ThemeClaimableObjectController(),
        _ => new BoosterClaimableObjectController(),
    };
}
