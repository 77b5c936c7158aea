using Nelvora.Engine.Canvases;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Friends;
using Nelvora.Game.Presentation.Scenarios;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>The tables' names. A plate slides to the one that is shown.</summary>
public sealed class NelvoMasterLeaderBoardToggleGroupView : Component
{
    private const float Width = 1010, Height = 128, Margin = 8, SlideSeconds = 0.2f;

    private static readonly (LeaderboardToggleType Type, string Icon, string Name)[] All =
    [
        (LeaderboardToggleType.Global, "globe", "World"), (LeaderboardToggleType.Country, "flag", "NELVO_MASTERS_GENERAL_LEADERBOARD_COUNTRY"),
        (LeaderboardToggleType.Friends, "team", "Friends"),
    ];

    private readonly Action<LeaderboardToggleType> _onToggleChange;
    private readonly SceneObject _bar = Card(Dark, Width, Height);
    private readonly Dictionary<LeaderboardToggleType, float> _places = [];
    private SceneObject? _plate;

    public NelvoMasterLeaderBoardToggleGroupView(Action<LeaderboardToggleType> onToggleChange)
    {
        _onToggleChange = onToggleChange;
        _bar.With(this);
    }

    public void Offer(bool withFriends)
    {
        while (_bar.ChildCount > 0)
            _bar.Child(0).DestroyNow();
        var tabs = withFriends ? All : All[..^1];
        var width = (Width - 2 * Margin) / tabs.Length;
        _bar.Add(_plate = Card(Blue, width, Height - 2 * Margin).At(0, 0));
        foreach (var (index, (type, icon, name)) in tabs.Index())
        {
            _places[type] = (index - (tabs.Length - 1) / 2f) * width;
            var words = Row(14, Icon(icon, 70), Hugging(Label(name, Words.At(52), 0), width - 130));
            _bar.Add(Pressable(Group(width, Height, words.At(0, 0)), name, () => _onToggleChange(type)).SceneObject.At(_places[type], 0));
        }
    }

    public void Activate(LeaderboardToggleType tab) => PartMotion.Of(_plate!).Offset(new(_places[tab], 0), SlideSeconds).Ease(Ease.OutQuad);
}
