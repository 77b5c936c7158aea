/*
 * Offers the tables as a choice bar and translates between a LeaderboardToggleType and its
 * position in All.
 */
using Nelvora.Game.Friends;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The tables' names.</summary>
public sealed class NelvoMasterLeaderBoardToggleGroupView : Component
{
    /// <summary>
    /// Friends must stay last. Offer leaves it out by cutting off the final entry, and Activate
    /// uses the position in All as the position in the bar, which fits only while the cut is at the
    /// end.
    /// </summary>
    private static readonly (LeaderboardToggleType Type, string Icon, string Name)[] All =
    [
        (LeaderboardToggleType.Global, "globe", "World"), (LeaderboardToggleType.Country, "flag", "NELVO_MASTERS_GENERAL_LEADERBOARD_COUNTRY"),
        (LeaderboardToggleType.Friends, "team", "Friends"),
    ];

    private readonly Action<LeaderboardToggleType> _onToggleChange;
    private readonly ChoiceBar _tables = new(Pieces.PopupWidth);

    public NelvoMasterLeaderBoardToggleGroupView(Action<LeaderboardToggleType> onToggleChange)
    {
        _onToggleChange = onToggleChange;
        _tables.SceneObject.With(this);
    }

    public void Offer(bool withFriends) =>
        _tables.Offer([.. (withFriends ? All : All[..^1]).Select(table => new Choice(table.Icon, table.Name, () => _onToggleChange(table.Type)))]);

    /// <summary>
    /// Country, for example, is index 1 whether friends are offered or not.
    /// </summary>
    public void Activate(LeaderboardToggleType tab) => _tables.Show(Array.FindIndex(All, table => table.Type == tab));
}
