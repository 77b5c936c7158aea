using Nelvora.Engine.Storage;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Remembers the order in which the player has met the events, in the list and at the lobby's sides: a new one comes last, and moves no other.
/// </summary>
public static class EventPlaces
{
    private const string Key = "event_places", HomeKey = "home_event_places";

    /// <param name="icons">Those that are new to the player must be in their own order.</param>
    public static List<LobbyIcon> Arrange(List<LobbyIcon> icons)
    {
        var known = Remember(Key, icons);
        return [.. icons.OrderBy(static icon => icon.IsLocked).ThenBy(icon => known.IndexOf(KindOf(icon)))];
    }

    /// <param name="icon">One that the player has found and used at the lobby's side.</param>
    public static void Keep(LobbyIcon icon) => Remember(HomeKey, [icon]);

    /// <summary>
    /// The lower, the longer the player has used the event at its place. One without such a place, or where nothing waits, comes after all others.
    /// </summary>
    public static int SeniorityOf(LobbyIcon icon) =>
        icon.Waiting.Length > 0 && Read(HomeKey).IndexOf(KindOf(icon)) is >= 0 and var place ? place : int.MaxValue;

    private static List<string> Remember(string key, List<LobbyIcon> icons)
    {
        var known = Read(key);
        var unknown = icons.ConvertAll(KindOf).Except(known).ToList();
        if (unknown.Count > 0)
        {
            known.AddRange(unknown);
            PlayerPrefs.Current.Set(key, string.Join(',', known));
        }
        return known;
    }

    private static List<string> Read(string key) => [.. PlayerPrefs.Current.Get(key).Split(',', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>An event that returns has another number behind its name.</summary>
    private static string KindOf(LobbyIcon icon) => (icon.IconData?.Id ?? icon.Name).Split('-')[0];
}
