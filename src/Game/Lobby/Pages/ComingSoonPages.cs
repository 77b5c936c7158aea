/*
 * Gives lobby pages without a working feature one shared layout: a ribbon, a large icon and a
 * panel with a promise. The abstract base builds it all in its constructor, so a derived page only
 * passes its texts and icon and adds no behaviour.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>A page of the lobby whose feature isn't there yet: it tells what one will do there.</summary>
public abstract class ComingSoonPage : Screen
{
    /// <summary>
    /// Kept because GetName is asked after construction; the other arguments go straight into the
    /// layout.
    /// </summary>
    private readonly string _name;

    protected ComingSoonPage(string name, string icon, string title, string promise)
    {
        _name = name;
        Screen(
            Glass(),
            Ribbon(title, 760, Orange, 130).Top(420),
            Icon(icon, 420).At(0, 100),
            Panel(900, 400, Label("Coming soon", Title.On(Violet).At(78), 800).Top(54), Label(promise, LargeInk, 780, lines: 3).Top(168)).At(0, -420))
            .With(this);
    }

    public override string GetName() => _name;
}

/// <summary>
/// The method target puts the template attribute on the primary constructor instead of the class.
/// </summary>
[method: Template("AlbumScreen")]
public sealed class AlbumScreen() : ComingSoonPage("AlbumScreen", "cards", "Album", "Open packs, collect cards and win a prize for each full set")
{
    [Sample("comingSoonPage")] public static SceneObject Album() => SampleOpening.Open(new AlbumScreen(), new ScreenArguments());
}

[method: Template("NelvoMasterLeaderBoardScreen")]
public sealed class NelvoMasterLeaderBoardScreen() : ComingSoonPage("NelvoMasterLeaderBoardScreen", "trophy", "League", "Win levels and climb the table of the best players");
