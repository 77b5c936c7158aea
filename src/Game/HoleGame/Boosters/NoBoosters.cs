using Modules.Booster.Scripts;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Recovery;
using Nelvora.Game.HoleGame.Settings;

namespace Nelvora.Game.HoleGame.Boosters;

/// <summary>Boosters aren't available yet: none can be used, taken along or earned.</summary>
public sealed class NoBoosters : IHoleGameBoosterController, IHoleGamePreBoostersController, ISuperBoosterService
{
    public bool IsReadyToUse => false;
    public SuperBoosterSpeederConfigData? SuperBoosterSpeederConfigData => null;

    public bool TryUseBooster(BoosterType boosterKind, float duration) => false;
    public T GetBoosterValue<T>(BoosterType type, string key, T defaultValue) => defaultValue;
    public Dictionary<BoosterType, float> GetActiveBoosters() => [];
    public void ActivatePreBooster(HoleGameLevelState state, IHoleGameRecoveryController recoveryController) { }
    public Dictionary<int, float> GetActivePreBoosters() => [];
    public bool ShouldShowEntryAnimation() => false;
    public void MarkEntryAnimationAsPlayed() { }
}
