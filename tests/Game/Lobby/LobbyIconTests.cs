/*
 * Checks which texts a lobby icon shows when several kinds of information reach it together. A
 * small icon subclass fixes the call and the number of unclaimed rewards, while a data record
 * fixes time, progress and news. The test passes that record to the icon's view components, runs
 * the host briefly and compares the texts in child order.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public class LobbyIconTests
{
    private sealed class Race(string call, int rewards) : LobbyIcon("flag", "Race")
    {
        protected override string Call => call;
        protected override int UnclaimedRewards => rewards;
    }

    private sealed record News(bool IsNew, double Hours) : IIconData, ITimeData, IGenericBadgeIndicatorData, IGenericProgressData
    {
        public string Id => "race";
        public int Priority => 0;
        public BindableProperty<TimeSpan> TimeLeft { get; } = new() { Value = TimeSpan.FromHours(Hours) };
        public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new() { Value = IsNew };
        public BindableProperty<int> Progress { get; } = new() { Value = 2 };
        public BindableProperty<int> TargetProgress { get; } = new() { Value = 5 };
    }

    /// <summary>
    /// The cases fix what gives way to what: a call takes the place of the time (2 hours become
    /// "Claim"), and "!" takes the place of the count 3. Zero hours leave no time text, and 25
    /// hours read "1d 1h".
    /// </summary>
    [Theory]
    [InlineData("", 0, false, 2, "2/5|2h 0m")]
    [InlineData("", 3, false, 25, "2/5|1d 1h|3")]
    [InlineData("", 3, true, 0, "2/5|!")]
    [InlineData("Claim", 0, true, 2, "2/5|Claim|!")]
    public void AnIconShowsAllThatItKnowsAtTheSameTime(string call, int rewards, bool isNew, double hours, string seen)
    {
        using var host = new ScreenHost();
        var icon = new Race(call, rewards);
        host.Game.World.Add(Screen(icon));
        foreach (var part in icon.SceneObject.GetAllInChildren<IIconViewComponent>())
            part.Initialize(new News(isNew, hours));
        host.Run(0.1f);
        Assert.Equal(seen, string.Join("|", icon.SceneObject.GetAllInChildren<Text>().Select(static text => text.Value)));
    }
}
