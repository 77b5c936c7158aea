using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Widgets;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>A page of the lobby whose feature isn't there yet.</summary>
public abstract class ComingSoonPage : Screen
{
    private readonly string _name;

    protected ComingSoonPage(string name, string icon, string title)
    {
        _name = name;
        var quote = Label("", Words.At(46), 860, lines: 4);
        Screen(
            Glass(),
            Ribbon(title, 760, Orange, 130).Top(420),
            Icon(icon, 420).At(0, 60),
            Label("Coming soon", Words.At(86), 900).At(0, -280),
            quote.At(0, -430))
            .With(this);
        SceneObject.Add(new InspirationalQuoteController(quote));
    }

    [Sample("comingSoonPage")] public static SceneObject Album() => SampleOpening.Open(new AlbumScreen(), new ScreenArguments());

    public override string GetName() => _name;
}

[method: Template("AlbumScreen")]
public sealed class AlbumScreen() : ComingSoonPage("AlbumScreen", "cards", "Album");

[method: Template("DailyQuestLobbyScreen")]
public sealed class DailyQuestLobbyScreen() : ComingSoonPage("DailyQuestLobbyScreen", "puzzle", "Daily puzzle");

[method: Template("NelvoMasterLeaderBoardScreen")]
public sealed class NelvoMasterLeaderBoardScreen() : ComingSoonPage("NelvoMasterLeaderBoardScreen", "trophy", "League");
