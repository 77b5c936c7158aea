using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>
/// Too many red marks would lose their effect. So only a few icons have one at a time: those with the least time
/// left. But prizes that wait are always marked.
/// </summary>
internal sealed class RedMarks(MoreIcons more, params SceneObject[] columns) : Component, IEachFrame
{
    /// <summary>Includes the mark of "More".</summary>
    private const int Most = 2;

    private readonly List<LobbyIcon> _due = [];

    public void EachFrame()
    {
        _due.Clear();
        foreach (var column in columns)
        {
            foreach (var child in column)
            {
                if (child.Active && child.Get<LobbyIcon>() is { IsDue: true } icon)
                    _due.Add(icon);
            }
        }
        _due.Sort(static (one, other) => PlaceOf(one).CompareTo(PlaceOf(other)));
        var places = more.HasPrizes ? Most - 1 : Most;
        for (var i = 0; i < _due.Count; i++)
            _due[i].IsQuiet = i >= places && !HasPrizes(_due[i]);
    }

    private static bool HasPrizes(LobbyIcon icon) => icon.UnclaimedRewards > 0;
    private static (bool, TimeSpan, int, string) PlaceOf(LobbyIcon icon) => (!HasPrizes(icon), icon.TimeLeft, icon.IconData!.Priority, icon.Name);
}
