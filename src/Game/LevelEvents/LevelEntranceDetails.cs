using Nelvora.Core;
using Nelvora.Game.LevelScreens;

namespace Nelvora.Game.GameLoop;

/// <summary>How a level is entered. All steps of one start share it and fill it in.</summary>
public sealed class LevelEntranceDetails(GameState gameState)
{
    public GameState gameState = gameState;
    public PlayScreenBase? playScreen;

    /// <summary>The board fades in.</summary>
    public bool playStackAnimation = true;

    /// <summary>Null until the level manager has chosen the level.</summary>
    public LevelProperty? levelProperty { get; set; }
}
