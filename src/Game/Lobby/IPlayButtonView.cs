using Nelvora.Core;

namespace Core.GameLoop;

/// <summary>Starts a level, in any place.</summary>
public abstract class IPlayButtonView : GameView
{
    public abstract void Activate(GameState willOpenGameState, PlayButtonOpenLocation playButtonOpenLocation);
    public abstract void OnPlayButtonDown();
}
