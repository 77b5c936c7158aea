using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Too many red marks would lose their effect. So only a few icons have one at a time: those with the least time left.</summary>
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
        _due.Sort(static (one, other) => (one.TimeLeft, one.IconData!.Priority, one.Name).CompareTo((other.TimeLeft, other.IconData!.Priority, other.Name)));
        var places = more.HasPrizes ? Most - 1 : Most;
        for (var i = 0; i < _due.Count; i++)
            _due[i].IsQuiet = i >= places;
    }
}
