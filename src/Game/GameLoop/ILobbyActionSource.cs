using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>A feature's popups and animations for a player who comes into the lobby. Every bound source is asked each time.</summary>
public interface ILobbyActionSource
{
    /// <summary>Sources are asked in this order; what they bring has its own place among the lobby's actions.</summary>
    int Order => 0;

    /// <summary>Looks at how the last level has ended: it isn't asked when something else leads back to the lobby.</summary>
    bool IsAboutLastLevel => false;

    /// <param name="requestFrom">At the start of the session, or after a level.</param>
    /// <param name="priority">The usual one of that moment.</param>
    IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority);
}

/// <summary>While one that blocks is due after a level, the next can't be begun before all has been shown.</summary>
public interface IHoldsPlay : IAction;
