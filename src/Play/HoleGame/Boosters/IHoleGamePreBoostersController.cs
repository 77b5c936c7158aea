using Modules.HoleGame.Runtime.Data;
using Nelvora.Game.HoleGame.Recovery;

namespace Modules.HoleGame.Runtime.Interfaces;

/// <summary>The boosters that a player takes into a level.</summary>
public interface IHoleGamePreBoostersController
{
    void ActivatePreBooster(HoleGameLevelState state, IHoleGameRecoveryController recoveryController);

    /// <summary>The remaining seconds of each, for an interrupted level.</summary>
    Dictionary<int, float> GetActivePreBoosters();
}
