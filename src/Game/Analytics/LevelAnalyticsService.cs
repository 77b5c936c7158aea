using Core.Analytics;
using Modules.HoleGame.Runtime.Controllers;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Core;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Outside;

namespace Nelvora.Game.Analytics;

/// <summary>Reports what happens in a level.</summary>
public sealed class LevelAnalyticsService(
    OutsideServices outside, IGameStateManager gameStateManager, Lazy<IHoleGameController> holeGame, Lazy<IHoleGameBombExemptionProvider> bombs) : AnalyticsServiceBase(outside)
{
    public void SendLevelInitializationFinished(GameState gameState) => InLevel("level_initialization_finished", gameState).Send();
    public void SendLevelActionSequenceFinished(GameState gameState) => InLevel("level_action_sequence_finished", gameState).Send();
    public void SenOutOfTime() => InLevel("out_of_time", gameStateManager.GameState).Send();

    public void SenBombExploded()
    {
        var isGrenade = bombs.Value.IsExplodedByGrenade();
        InLevel(isGrenade ? "grenade_exploded" : "bomb_exploded", gameStateManager.GameState)
            .AddParamIfNotNull("reason", isGrenade ? bombs.Value.GetGrenadeExplodeReason() : null)
            .AddParamIfNotNull("bomb_id", holeGame.Value.CurrentAnalyticsData?.LastExplodedBombId)
            .Send();
    }

    private IAnalyticsEvent InLevel(string name, GameState gameState) => CreateEvent(name).AddParam("game_state", $"{gameState}");
}
