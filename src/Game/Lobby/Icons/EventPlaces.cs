using Nelvora.Engine.Storage;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Remembers the order in which the player has met the events of the list: a new one comes last, and moves no other.</summary>
public static class EventPlaces
{
    private const string Key = "event_places";

    /// <param name="icons">Those that are new to the player must be in their own order.</param>
    public static List<LobbyIcon> Arrange(List<LobbyIcon> icons)
    {
        var known = PlayerPrefs.Current.Get(Key).Split(',', StringSplitOptions.RemoveEmptyEntries).ToList();
        var unknown = icons.ConvertAll(KindOf).Except(known).ToList();
        if (unknown.Count > 0)
        {
            known.AddRange(unknown);
            PlayerPrefs.Current.Set(Key, string.Join(',', known));
        }
        return [.. icons.OrderBy(static icon => icon.IsLocked).ThenBy(icon => known.IndexOf(KindOf(icon)))];
    }

    /// <summary>An event that returns has another number behind its name.</summary>
    private static string KindOf(LobbyIcon icon) => (icon.IconData?.Id ?? icon.Name).Split('-')[0];
}
