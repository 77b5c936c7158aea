using Core.Signal;
using Data;
using Data.DataBaseNS;
using Levels;
using Modules.Level.Scripts.Stats;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;
using TimeProvider = Core.TimeProvider;
using Utilies;

namespace Modules.RewardMultiplier;

public sealed class RewardMultiplierService(
    ISaveLoadData<RewardMultiplierDataModel> data, IDateTimeProvider time, IGenericRewardAssetsService rewardAssets, LevelAnalyticsService analytics,
    ILevelRecoveryModeStateProvider recovery, ILogger logger)
    : IRewardMultiplierService, ILevelRecoveryStateCustomData
{
    /// <summary>Any answer of the server may turn its clock back by about a second. That ends nothing.</summary>
    private static readonly TimeSpan UsualStepBack = TimeSpan.FromSeconds(2);

    /// <summary>Set when the level begins; a multiplier that starts or ends during the level doesn't change it.</summary>
    private bool shouldMultiplyRewards;

    public string LevelRecoveryDomain => "RewardMultiplier";

    public void ApplyMultiplier(TimeSpan duration)
    {
        var (model, now) = (data.Load(), time.NowServerTime());
        model.endDateTime = now + Purse.Add(HasMultiplier(now) ? model.endDateTime - now : TimeSpan.Zero, duration);
        model.lastUsedDateTime = now;
        data.Save(model);
        logger.Guard(() => RewardMultiplierStatSender.SendClaimed(duration, model.endDateTime));
        logger.Guard(() => analytics.SendClaimRewardMultiplierStat(duration, model.endDateTime));
        logger.Guard(SignalBus.Get<MultiplierRewardClaimedSignal>().Invoke);
    }

    public int GetMultiplier() => shouldMultiplyRewards ? 2 : 1;
    public int GetDynamicCurrencyMultiplier(string currencyName) =>
        rewardAssets.GetDynamicCurrencyMultiplierSetting(currencyName) ? GetMultiplier() : 1;
    public void EndLevel() => shouldMultiplyRewards = false;
    public JToken Serialize() => shouldMultiplyRewards;

    /// <summary>An interrupted level continues as it began.</summary>
    public void StartLevel() => shouldMultiplyRewards =
        HasMultiplier(time.NowServerTime()) || (recovery.TryLoadGameStateData<bool>(LevelRecoveryDomain, out var wasDoubled) && wasDoubled);

    public bool TryGetRemainingSeconds(out TimeSpan remaining)
    {
        var now = time.NowServerTime();
        remaining = HasMultiplier(now) ? data.Load().endDateTime - now : TimeSpan.Zero;
        return remaining > TimeSpan.Zero;
    }

    /// <summary>A clock that was turned back doesn't bring back what has passed.</summary>
    private bool HasMultiplier(DateTime now)
    {
        var model = data.Load();
        var isAhead = model.lastUsedDateTime > now + UsualStepBack;
        if (isAhead && TimeProvider.HasServerTime)
        {
            // It was won while the device's clock was ahead, and begins now that the server has said how late it is.
            (model.lastUsedDateTime, model.endDateTime) = (now, now + (model.endDateTime - model.lastUsedDateTime));
            data.Save(model);
            return now < model.endDateTime;
        }
        return !isAhead && now < model.endDateTime;
    }
}

public sealed class RewardDataSaveLoad : HolderSaveLoad<RewardMultiplierDataModel, RewardMultiplierData>;

[RootInstaller]
public sealed class RewardMultiplierInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<RewardDataSaveLoad>().AsInterfaces().Single();
        container.Bind<RewardMultiplierService>().AsInterfaces().Single();
    }
}
