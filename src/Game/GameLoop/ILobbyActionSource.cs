using Quillfen.Nelvora.ActionSequencer;

namespace Nelvora.Game.GameLoop.Environment;

/// <summary>A feature's popups and animations for a player who comes into the lobby. Every bound source is asked each time.</summary>
public interface ILobbyActionSource
{
    /// <summary>
    /// Of actions with equal priorities, those of the source with the lowest number come first. After a level, chests come after all below 0.
    /// </summary>
    int OrderAt(RequestFrom requestFrom) => 0;

    /// <summary>True if the source only cares how the last level ended. It is then asked only when the player comes from a level.</summary>
    bool IsAboutLastLevel => false;

    /// <param name="requestFrom">At the start of the session, or after a level.</param>
    /// <param name="priority">The usual one of that moment.</param>
    IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority);
}

public static class LobbyActionSources
{
    /// <summary>In their order. If a source fails, the others must still be seen, and the lobby be unlocked after them.</summary>
    public static List<IAction> CollectActions(this IEnumerable<ILobbyActionSource> sources, RequestFrom requestFrom, int priority, ILogger logger)
    {
        List<IAction> actions = [];
        foreach (var source in sources.OrderBy(source => source.OrderAt(requestFrom)))
            logger.Guard(() => actions.AddRange(source.GetActions(requestFrom, priority)));
        return actions;
    }
}
