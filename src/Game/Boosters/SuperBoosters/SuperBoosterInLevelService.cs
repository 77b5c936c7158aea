using Levels;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Modules.SuperBooster;

public sealed record SuperBoosterLevelRecoveryData(bool ActivationValue);

/// <summary>Reports when a level begins with the super booster, and saves that with an interrupted level.</summary>
public sealed class SuperBoosterInLevelService(SuperboosterService booster, ILevelRecoveryModeStateProvider recovery)
    : GameService, ILevelRecoveryStateCustomData
{
    public string LevelRecoveryDomain => SuperBoosterConsts.InLevelRecoveryDomain;

    public override Task InitializeAsync()
    {
        Listen<LevelStartSignal>(OnLevelStart);
        return Task.CompletedTask;
    }

    public JToken? Serialize() => booster.IsReadyToUse ? JObject.FromObject(new SuperBoosterLevelRecoveryData(true)) : null;

    private void OnLevelStart()
    {
        if (recovery.IsSnapshotLoaded
            && recovery.TryLoadGameStateData<SuperBoosterLevelRecoveryData>(LevelRecoveryDomain, out var kept)
            && !kept.ActivationValue)
            return;
        if (booster.IsReadyToUse)
            SignalBus.Get<SuperChameleonActivatedSignal>().Invoke();
    }
}
