using System.Numerics;
using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Tricks;

/// <summary>What could end the level at any moment.</summary>
public static class Danger
{
    private const float Reach = 7;

    public static bool IsBombNear(this IHoleGameController game, IHoleGameConfiguration configuration)
    {
        if (game is not { CurrentLevelState: { } level, LevelView: { } view })
            return false;
        var (bombs, hole) = (configuration.GetBombs(), view.PlayerView.PlayerPosition);
        return level.Items.Values.Any(item => !item.Consumed && bombs.Contains(item.Id) && view.ItemsView.HasItem(item.Index)
            && Vector3.Distance(view.ItemsView.GetItemPosition(item.Index), hole) < Reach);
    }

    /// <summary>Also one that has been thrown, wherever it flies.</summary>
    public static bool IsBombNearOrThrown(this IHoleGameController game, IHoleGameConfiguration configuration) =>
        game.IsBombNear(configuration)
        || game.CurrentLevelState?.Items.Values.Any(item => !item.Consumed && configuration.GetConfig(item.Id)?.ProducerCapability?.IsGrenade == true) == true;
}
