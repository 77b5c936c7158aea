/*
 * Hands the play screen the state, view and layout of its level in one read-only bundle, which
 * HoleGameController builds once the level view has been cloned.
 */
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.View;
using Nelvora.Game.Screens;

namespace Modules.HoleGame.Runtime.Data;

/// <summary>The level behind the play screen.</summary>
public sealed class HoleGamePlayScreenArguments(HoleGameLevelState levelState, HoleGameLevelView levelView, HoleGameLevelLayout levelLayout)
    : ScreenArguments
{
    public HoleGameLevelState LevelState => levelState;
    public HoleGameLevelView LevelView => levelView;
    public HoleGameLevelLayout LevelLayout => levelLayout;
}
