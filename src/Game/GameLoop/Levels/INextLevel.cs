using Nelvora.Core;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.GameLoop;

/// <summary>Tells what awaits the player in the level that "play" would start.</summary>
public interface INextLevel
{
    /// <summary>Its first board, or null if the selected day has none.</summary>
    int? BoardOf(GameState state);

    /// <summary>A picture for each kind of goal; coins for a bonus level.</summary>
    List<Sprite> GoalsOf(GameState state);
}
