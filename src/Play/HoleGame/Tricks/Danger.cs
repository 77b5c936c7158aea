using Modules.HoleGame.Runtime.Interfaces;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Tricks;

/// <summary>Finds things that could end the level at any moment.</summary>
public static class Danger
{
    private const float Reach = 7;

    /// <param name="game">Whose bombs.</param>
    /// <param name="configuration">Tells which things are bombs.</param>
    /// <param name="place">Where to look; otherwise around the hole.</param>
    public static bool IsBombNear(this IHoleGameController game, IHoleGameConfiguration configuration, Vector3? place = null)
    {
        if (game is not { CurrentLevelState: { } level, LevelView: { } view })
            return false;
        var (bombs, middle) = (configuration.GetBombs(), place ?? view.PlayerView.PlayerPosition);
        return level.Items.Values.Any(item => !item.Consumed && bombs.Contains(item.Id) && view.ItemsView.HasItem(item.Index)
            && Vector3.Distance(view.ItemsView.GetItemPosition(item.Index), middle) < Reach);
    }
}
