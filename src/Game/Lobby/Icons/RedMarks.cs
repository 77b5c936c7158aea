using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Where everything calls, nothing is heard: only a few icons have a red mark at a time, those whose time runs out first.</summary>
internal sealed class RedMarks(MoreIcons more, params SceneObject[] columns) : Component, IEachFrame
{
    /// <summary>That of "More" among them.</summary>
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
        _due.Sort(static (one, other) => (one.TimeLeft, one.IconData!.Priority, one.Name).CompareTo((other.TimeLeft, other.IconData!.Priority, other.Name)));
        var places = more.HasPrizes ? Most - 1 : Most;
        for (var i = 0; i < _due.Count; i++)
            _due[i].IsQuiet = i >= places;
    }
}
