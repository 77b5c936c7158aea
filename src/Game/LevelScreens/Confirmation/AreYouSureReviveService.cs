using Core.Event;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Game.Economy;
using Nelvora.Game.GameLoop;
using Levels;
using Modules.HoleGame.Runtime.Balance;
using Nelvora.Game.HoleGame.Settings;
using Nelvora.Game.Levels;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;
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

/// <summary>How often a level that is broken off was played on.</summary>
public sealed record BoosterManagerLevelRecoveryHandlerData(int PlayOnOutOfTimeCount, int PlayOnBombCount);

public sealed class AreYouSureReviveService(
    IHoleGameDataModel data, IHoleGameConfigService settings, IPriceService prices, ITimeBaseLevelDataController times, ILevelRecoveryModeStateProvider recovery)
    : IAreYouSureReviveService, IPlayOnUsage, ILevelRecoveryStateCustomData, IService
{
    private const int UsualReviveSeconds = 30;

    private int _outOfTimeRevives, _bombRevives;

    public Task InitializeAsync()
    {
        EventManager.LevelInitializeEvent += CountAnew;
        return Task.CompletedTask;
    }

    public Task DeinitializeAsync()
    {
        EventManager.LevelInitializeEvent -= CountAnew;
        return Task.CompletedTask;
    }

    public string LevelRecoveryDomain => "BoosterManager";
    public JToken Serialize() => JObject.FromObject(new BoosterManagerLevelRecoveryHandlerData(_outOfTimeRevives, _bombRevives));
    public int GetReviveCount() => prices.GetReviveCount();
    public int GetPlayOnTotalUsage() => _outOfTimeRevives + _bombRevives;
    public int GetPlayOnOutOfTimeUsage() => _outOfTimeRevives;
    public int GetPlayOnBombUsage() => _bombRevives;
    public int GetSuperUndoUsage() => 0;
    public int GetReviveSeconds() => times.GetOutOfTimeData(GetPlayOnTotalUsage())?.timeInSeconds ?? UsualReviveSeconds;
    public GenericRewardsData? GetRevivesRewards(global::Nelvora.Core.GameState gameState) => null;
    public bool UseFreeBomb() => data.GetFreeBombUsage < settings.GetFreeBomb;

    /// <summary>Dearer each time in the same level.</summary>
    public int GetReviveCost(AreYouSureReason reason) => reason == AreYouSureReason.OutOfTime
        ? prices.GetMoreTimeContinuePrice(prices.GetOutOfTimeReviveCount(), prices.GetDefaultContinuePrice())
        : prices.GetContinuePrice(prices.GetBombReviveCount(), prices.GetDefaultContinuePrice());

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
        if (failReason == FailReason.TIMESISUP)
        {
            SignalBus.Get<TimeBaseLevelOutOfTimeReviveSignal>().Invoke(GetReviveSeconds());
            _outOfTimeRevives++;
        }
        else
            _bombRevives++;
        LevelManager.Instance?.LevelRevive(new LevelReviveParams(failReason));
        if (LevelHistoryData.GetLastLevelHistory().levelState != LevelState.LevelFailed)
            return;
        LevelHistoryData.SetLevelStateOfLastLevelHistory(LevelState.InLevel);
        LifeSystemData.IncreaseLifeCount();
    }

    /// <summary>Who leaves the game and comes back to the same level doesn't play on more cheaply.</summary>
    private void CountAnew(LevelEntranceDetails details) =>
        (_outOfTimeRevives, _bombRevives) = recovery.IsSnapshotLoaded && recovery.TryLoadGameStateData<BoosterManagerLevelRecoveryHandlerData>(LevelRecoveryDomain, out var kept)
            ? (kept.PlayOnOutOfTimeCount, kept.PlayOnBombCount) : (0, 0);
}
