/*
 * Thin adapters that put interfaces in front of static player data, the vibration manager, the
 * host's clock and the analytics sender. They keep no values of their own: a call goes straight
 * through to the source, so readers see its present state. PlayerState also joins several sources,
 * among them the price service and the booster inventory.
 */
using Core.Analytics;
using Core.QZCore.Analytics.AnalyticsWrapper;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Game.Boosters;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Masters;

namespace Quillfen.Nelvora.Common;

/// <summary>What features may read of the player's data, and what they may take.</summary>
public interface IPlayerState
{
    int Coins { get; }

    /// <summary>Levels won.</summary>
    int Progress { get; }
    /// <summary>
    /// The only value here that features may set directly; it is written through to PlayerData.
    /// </summary>
    int Round { get; set; }
    int TotalStarsAmount { get; }
    int CurrentLifeCount { get; }

    /// <summary>Whether the player plays the masters' levels.</summary>
    bool IsInEgt { get; }
    MigrationStatus CoinMigration { get; }
    int GetReviveCount();
    bool HasUndoInInventory();

    /// <summary>False when the player can't afford it; then nothing was spent.</summary>
    bool TryUseCoin(int amount, Action? prePurchaseAction = null);
    string GetNelvoMastersId();
}

/// <summary>
/// The two lazy services are resolved only when the revive count or the undo booster is first asked
/// for, so PlayerState can be created before them.
/// </summary>
public sealed class PlayerState(
    INelvoMasterProgressService masters, IHoleGameDataModel holeGame, Lazy<IPriceService> prices, Lazy<IBoosterInventoryService> boosters)
    : IPlayerState
{
    public int Coins => PlayerData.Coin;
    public int Progress => PlayerData.Progress;
    public int Round { get => PlayerData.Round; set => PlayerData.Round = value; }
    public int TotalStarsAmount => holeGame.TotalStarsAmount;
    public int CurrentLifeCount => LifeSystemData.CurrentLifeCount;
    public bool IsInEgt => PlayerData.NelvoMasterJoined();
    public MigrationStatus CoinMigration => PlayerData.CoinMigration;
    public int GetReviveCount() => prices.Value.GetReviveCount();
    /// <summary>
    /// Undo means the SizeIncrease booster, the same pairing that the segmentation data uses. The
    /// answer is the handler's CanUse, not a count read here.
    /// </summary>
    public bool HasUndoInInventory() => boosters.Value.GetBoosterHandler(BoosterType.SizeIncrease).CanUse();
    public bool TryUseCoin(int amount, Action? prePurchaseAction = null) => PlayerData.TryUseCoin(amount, prePurchaseAction);
    public string GetNelvoMastersId() => masters.GetNelvoMastersId();
}

/// <summary>The progress without the masters' levels, which IPlayerProgress also knows.</summary>
public interface IReadOnlyPlayerProgress
{
    /// <summary>Levels won.</summary>
    int Progress { get; }
}

/// <summary>
/// Offers the same number as PlayerState.Progress, for code that needs nothing else and shouldn't
/// get the means to spend coins.
/// </summary>
public sealed class ReadOnlyPlayerProgress : IReadOnlyPlayerProgress
{
    public int Progress => PlayerData.Progress;
}

public interface IVibrationManager
{
    void VibrateSelection();
}

/// <summary>
/// Lets injected code vibrate without calling the static manager itself.
/// </summary>
public sealed class VibrationManagerWrapper : IVibrationManager
{
    public void VibrateSelection() => VibrationManager.VibrateSelection();
}

public interface IApplicationMetrics
{
    /// <summary>Counted since the start.</summary>
    int Frame { get; }
}

public sealed class ApplicationMetrics : IApplicationMetrics
{
    /// <summary>
    /// Looks up the current host at each read instead of keeping its clock, so the number belongs
    /// to whichever host runs now.
    /// </summary>
    public int Frame => GameHost.Current.Clock.Frame;
}

public interface IAnalyticsWrapperService
{
    void SendEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>
/// Passes events on unchanged; anything done to them happens in the sender.
/// </summary>
public sealed class AnalyticsWrapperService(IAnalyticsWrapperSender sender) : IAnalyticsWrapperService
{
    public void SendEvent(IAnalyticsEvent analyticsEvent) => sender.SendEvent(analyticsEvent);
}
