using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>What playing on costs and brings.</summary>
public interface IAreYouSureReviveService
{
    bool TryUseRevive(AreYouSureReason reason);
    int GetReviveCost(AreYouSureReason reason);

    /// <summary>In the running level.</summary>
    int GetReviveCount();
    int GetReviveSeconds();
    GenericRewardsData? GetRevivesRewards(global::Nelvora.Core.GameState gameState);
    void PerformFreeBombUndo();
    bool UseFreeBomb();
}

public sealed class AreYouSureReviveService : IAreYouSureReviveService, IService
{
    private const int ReviveSeconds = 30, FirstPrice = 20;

    private readonly IHoleGameDataModel _data;
    private readonly IHoleGameConfigService _settings;
    private readonly IPriceService? _prices;
    private int _revives;

    public AreYouSureReviveService(IHoleGameDataModel data, IHoleGameConfigService settings, IPriceService? prices = null) =>
        (_data, _settings, _prices) = (data, settings, prices);

    public Task InitializeAsync()
    {
        EventManager.LevelInitializeEvent += ForgetRevives;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelInitializeEvent -= ForgetRevives;
        return Task.CompletedTask;
    }

    public int GetReviveCount() => _revives;
    public int GetReviveSeconds() => ReviveSeconds;
    public GenericRewardsData? GetRevivesRewards(global::Nelvora.Core.GameState gameState) => null;
    public bool UseFreeBomb() => _data.GetFreeBombUsage < _settings.GetFreeBomb;

    /// <summary>Dearer each time in the same level.</summary>
    public int GetReviveCost(AreYouSureReason reason) => _prices == null ? FirstPrice * (_revives + 1)
        : reason == AreYouSureReason.OutOfTime ? _prices.GetMoreTimeContinuePrice(_revives, _prices.GetDefaultContinuePrice())
        : _prices.GetContinuePrice(_revives, _prices.GetDefaultContinuePrice());

    public bool TryUseRevive(AreYouSureReason reason)
    {
        if (!PlayerData.TryUseCoin(GetReviveCost(reason)))
            return false;
        Revive(reason == AreYouSureReason.OutOfTime ? FailReason.TIMESISUP : FailReason.BOMB);
        return true;
    }

    public void PerformFreeBombUndo() => Revive(FailReason.BOMB);

    /// <summary>A life that the loss has taken comes back.</summary>
    private void Revive(FailReason failReason)
    {
        _revives++;
        if (failReason == FailReason.TIMESISUP)
            SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(ReviveSeconds);
        LevelManager.Instance?.LevelRevive(new LevelReviveParams(failReason));
        if (LevelHistoryData.GetLastLevelHistory().levelState != LevelState.LevelFailed)
            return;
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.InLevel);
        LifeSystemData.IncreaseLifeCount();
    }

    private void ForgetRevives(LevelEntranceDetails details) => _revives = 0;
}
