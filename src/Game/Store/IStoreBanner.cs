namespace Nelvora.Game.Store;

/// <summary>A pass, which the store sells among its large offers.</summary>
public interface IStoreBanner
{
    /// <summary>The product that can be bought now, if there is one.</summary>
    string? PackOnSale { get; }

    /// <summary>The weekly pass, which is only sold while there is no season pass.</summary>
    bool IsWeekly => false;

    /// <summary>Makes a row as wide as a shelf. Returns nothing while there is nothing to sell.</summary>
    /// <param name="reason">Why the store was opened.</param>
    /// <param name="trigger">What has led the player to the store, as reports call it.</param>
    /// <param name="chosen">Counts a tap on the weekly pass. The season pass reports its own.</param>
    SceneObject? Create(OpenStoreReason reason, string trigger, Action? chosen = null);
}
