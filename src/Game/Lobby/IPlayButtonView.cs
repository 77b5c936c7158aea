using Nelvora.Core;
using Nelvora.Engine.Scenes;

namespace Core.GameLoop;

/// <summary>Starts a level from wherever it stands.</summary>
public abstract class IPlayButtonView : Component
{
    public abstract void Activate(GameState willOpenGameState, PlayButtonOpenLocation playButtonOpenLocation);
    public abstract void OnPlayButtonDown();
}
