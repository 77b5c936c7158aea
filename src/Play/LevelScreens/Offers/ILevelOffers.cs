using Modules.InApp.Scripts;
using Nelvora.Game.Analytics;

namespace Nelvora.Game.LevelScreens.Offers;

/// <summary>What the store offers to a player who is about to lose a level. Null without a store.</summary>
public interface ILevelOffers
{
    /// <summary>Returns the first offer of this kind that the store shows now.</summary>
    ILevelOffer? Find(InAppType type);
}

/// <summary>A feature that sells a pass. A player who buys it while a level is at stake can play on.</summary>
public interface ILevelPassOffer
{
    /// <summary>Null if there is no pass, or if the player already has it.</summary>
    ILevelOffer? Find();
}

public interface ILevelOffer
{
    InAppModel Product { get; }

    /// <summary>The price in the currency that reports compare by.</summary>
    float DollarPrice { get; }

    /// <summary>The better pass that is sold with a pass.</summary>
    InAppModel? Premium => null;

    /// <summary>The offer's tile, about 900 wide and 200 high, with a button for buying it.</summary>
    SceneObject CreateTile();
}

/// <summary>The player has pressed an offer.</summary>
public sealed class FailScreenPromotionBannerClickedSignal : Signal;

/// <summary>The pass of the offer was shown with its price.</summary>
public sealed class FailScreenNelvoPassPromotionImpressionSignal : Signal;

/// <summary>The pass was bought, or its offer was closed.</summary>
public sealed class FailScreenNelvoPassPromotionClickedSignal : Signal<ButtonType>;

/// <summary>A special offer was bought, and the next one takes its place.</summary>
public sealed class FailScreenFunnelOfferPurchaseCompleteSignal : Signal;
