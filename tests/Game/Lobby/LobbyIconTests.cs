using Nelvora.Engine.Canvases;
using Nelvora.Game.Gallery;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Lobby;

public class LobbyIconTests
{
    private sealed class Race(string toDo) : LobbyIcon("flag", "Race")
    {
        public int Taps;

        protected internal override string ToDo => toDo;
        public override void OnClick() => Taps++;
    }

    private sealed record News(bool IsDue, double Hours) : IIconData, ITimeData, IGenericBadgeIndicatorData
    {
        public string Id => "race";
        public int Priority => 0;
        public BindableProperty<TimeSpan> TimeLeft { get; } = new() { Value = TimeSpan.FromHours(Hours) };
        public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new() { Value = true };
    }

    [Theory]
    [InlineData("Join", false, 2, "Race|Join")]
    [InlineData("Claim", true, 2, "Race|Claim|!")]
    [InlineData("", false, 2, "Race|New!")]
    [InlineData("", true, 2, "Race|2h 0m|!")]
    [InlineData("", true, 25, "Race|1d 1h|!")]
    [InlineData("", true, 0, "Race|!")]
    public void AnIconShowsItsNameAndOneMoreText(string toDo, bool isDue, double hours, string seen)
    {
        using var host = new ScreenHost();
        var icon = new Race(toDo);
        host.Game.World.Add(Screen(icon));
        foreach (var part in icon.SceneObject.GetAllInChildren<IIconViewComponent>())
            part.Initialize(new News(isDue, hours));
        host.Run(0.1f);
        Assert.Equal(seen, string.Join("|", icon.SceneObject.GetAllInChildren<Text>().Select(static text => text.Value)));
        foreach (var part in seen.Split('|'))
            host.Tap(part);
        Assert.Equal(seen.Split('|').Length, icon.Taps);
    }
}
