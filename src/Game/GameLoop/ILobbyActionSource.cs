using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>A feature's popups and animations for a player who comes into the lobby. Every bound source is asked each time.</summary>
public interface ILobbyActionSource
{
    /// <summary>The order in which sources are asked. It doesn't affect the order of their actions, which have their own priorities.</summary>
    int Order => 0;

    /// <summary>True if the source only cares how the last level ended. It is then asked only when the player comes from a level.</summary>
    bool IsAboutLastLevel => false;

    /// <param name="requestFrom">At the start of the session, or after a level.</param>
    /// <param name="priority">The usual one of that moment.</param>
    IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority);
}
