/*
 * Answers what boosters, refills and playing on cost and what a win earns, working each price out
 * when it is asked for. Players who have joined the masters take their prices from the masters'
 * model, others from the first level range that holds their progress, or from the looping step.
 * For playing on, the revive counts come from CountRevives, and GetContinuePrice expects such a
 * count and prices the revive after it. More time is priced from the level economy's own list, for
 * masters too. The installer at the end registers the service and the economy data that its
 * constructor takes.
 */
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;

namespace Nelvora.Game.Economy;

/// <summary>How often the player has played on in the running level, and how.</summary>
public interface IPlayOnUsage
{
    int GetPlayOnTotalUsage();
    int GetPlayOnOutOfTimeUsage();
    int GetPlayOnBombUsage();

    /// <summary>How often the compass was used.</summary>
    int GetSuperUndoUsage();
}

/// <summary>Whether the first time in a level costs a video, so that it doesn't make the next one dearer.</summary>
public interface IPlayOnByVideo
{
    bool ShouldDecreaseOneRevive { get; }
}

public sealed class PriceService(
    ISaveLoadData<LevelBasedEconomyDataModel> economyData, IPlayerProgress playerProgress, IConfigDefaultsService configDefaults,
    IPlayOnByVideo videos, IPlayOnUsage usage, INelvoMasterService? masters = null) : IPriceService
{
    private LevelBasedEconomyDataModel Economy => economyData.Load();

    /// <summary>Null for a player of regular levels.</summary>
    private NelvoMasterEconomyDataModel? Masters => DidUserJoinNelvoMaster() ? NelvoMasterEconomyData.Instance.model : null;

    /// <summary>The masters have prices of their own. For all others the first range that holds the player's progress counts.</summary>
    private PriceModelStep UpToDatePriceModel
    {
        get
        {
            if (Masters is { } ofMasters)
                return ofMasters.nelvoMasterModel;
            var (economy, progress) = (Economy, playerProgress.GetProgress);
            // Both ends count and the list's order decides overlaps: with ranges 1 to 10 and 10 to
            // 20, progress 10 gets the first. Progress that no range holds, in a gap or past the
            // end, gets the looping step.
            return economy.levelSteps.Find(step => step.startLevel <= progress && progress <= step.finishLevel) ?? economy.loopingModelStep;
        }
    }

    public int GetWinEarnings() => UpToDatePriceModel.winEarnings;
    public int GetRefillPrice() => UpToDatePriceModel.refillPrice;
    public int GetDefaultContinuePrice() => UpToDatePriceModel.continuePrice;
    public int GetDailyQuestWinCoinAmount() => UpToDatePriceModel.dailyQuestWinCoinAmount;
    public int GetSkipPrice(float time) => 0;

    /// <summary>A price of its own in the configuration goes before that of the player's progress.</summary>
    public int GetBoosterPrice(BoosterType boosterType)
    {
        // For the compass the key is "compass-default-price". 0 means that no price is set, so a
        // configured 0 can't make a booster free: the switch below decides then.
        var own = configDefaults.GetClientDefault($"{boosterType}".ToLowerInvariant() + "-default-price", 0);
        return own != 0 ? own : boosterType switch
        {
            BoosterType.Compass => UpToDatePriceModel.superUndoPrice,
            BoosterType.TimeFreeze => UpToDatePriceModel.shufflePrice,
            BoosterType.SizeIncrease => UpToDatePriceModel.undoPrice,
            BoosterType.Magnet => UpToDatePriceModel.magnetPrice,
            _ => 0,
        };
    }

    /// <summary>
    /// Only an entry with exactly these minutes counts. Without one, or without a list, the result
    /// is false and the price 0, so callers must check the result and not the price. Types without
    /// a case of their own use the list of limitedUndoPrice.
    /// </summary>
    public bool TryGetLimitedBoosterPrice(LimitedBoosterType limitedBoosterType, int earnedMinutes, out int price)
    {
        var step = UpToDatePriceModel;
        var prices = limitedBoosterType switch
        {
            LimitedBoosterType.LimitedCompass => step.limitedSuperUndoPrice,
            LimitedBoosterType.LimitedTimeFreeze => step.limitedShufflePrice,
            LimitedBoosterType.LimitedMagnet => step.limitedMagnetPrice,
            _ => step.limitedUndoPrice,
        };
        var known = prices?.Find(lookup => lookup.minutes == earnedMinutes);
        price = known?.price ?? 0;
        return known != null;
    }

    /// <summary>
    /// The count is of revives already made, while the steps are numbered by the revive about to be
    /// bought, hence the 1 added below.
    /// </summary>
    public int GetContinuePrice(int reviveCount, int continuePrice)
    {
        reviveCount = Math.Max(reviveCount, 0);
        // The lookup stops at the first step that lies ahead, so the list must ascend. With steps
        // from 1 and from 3, the second revive costs the first step's price and the third the
        // second's. If the list starts from 2, the first revive has no step and is priced by the
        // factor below.
        if (GetPlayOnStep(reviveCount + 1) is { } step)
            return step.cost;
        // A price of 900 becomes 900, 1350 and then 1800 for every later revive. Halves round to
        // the even number: 999 times 1.5 is 1498.5 and gives 1498.
        var factor = reviveCount switch { 0 => 1f, 1 => 1.5f, _ => 2f };
        return (int)MathF.Round(Math.Max(continuePrice, 0) * factor);
    }

    /// <summary>
    /// The count is used directly as the index: 0 reads the first entry, and with three entries a
    /// count of 5 reads the third. The default price applies only if the list is missing or empty.
    /// </summary>
    public int GetMoreTimeContinuePrice(int reviveCount, int defaultPrice) =>
        Economy.PlayOnOutOfTime is { Count: > 0 } steps ? steps[Math.Clamp(reviveCount, 0, steps.Count - 1)].cost : defaultPrice;

    public int GetReviveCount() => CountRevives(static usage => usage.GetPlayOnTotalUsage());
    public int GetBombReviveCount() => CountRevives(static usage => usage.GetPlayOnBombUsage());
    public int GetOutOfTimeReviveCount() => CountRevives(static usage => usage.GetPlayOnOutOfTimeUsage());

    public Dictionary<string, object?>? GetPlayOnAnalyticEnrichmentData() =>
        GetPlayOnStep(GetReviveCount() + 1) is { } step ? new() { ["from_usage"] = step.fromReviveUsage } : null;

    /// <summary>
    /// Without a masters service the comparison is with null and false, so the player gets regular
    /// prices.
    /// </summary>
    private bool DidUserJoinNelvoMaster() => masters?.GetNelvoMasterJoinState() == NelvoMasterJoinState.Joined;

    /// <summary>The first time counts for nothing where it costs a video.</summary>
    private int CountRevives(Func<IPlayOnUsage, int> count)
    {
        // If the flag is off, the passed counter isn't called, and all three revive counts equal
        // the number of compass uses.
        var revives = Economy.isContinuePriceBasedPlayOn ? count(usage) : usage.GetSuperUndoUsage();
        return videos.ShouldDecreaseOneRevive ? Math.Max(revives - 1, 0) : revives;
    }

    /// <summary>The last of the ascending steps that the attempt has reached.</summary>
    private PlayOnStepContinuePrice? GetPlayOnStep(int retryAttempt) =>
        (Masters is { } ofMasters ? ofMasters.stepContinuePrices : Economy.stepContinuePrices)
            ?.TakeWhile(step => Math.Max(retryAttempt, 1) >= step.fromReviveUsage)
            .LastOrDefault();
}

[RootInstaller]
public sealed class EconomyInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LevelBasedEconomyDataSaveLoad>().As<ISaveLoadData<LevelBasedEconomyDataModel>>().Single();
        container.Bind<PriceService>().As<IPriceService>().Single();
    }
}
