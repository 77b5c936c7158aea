/*
 * Defines three pop-ups that explain the masters, their league and the gems. Each hands InfoPopUp
 * its screen name, a picture for the top and its lines as pairs of an icon and a text key, and
 * adds no behaviour of its own. To change what a pop-up says, change its pairs or the texts behind
 * the keys.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>How the lobby's league counts, and who the masters in it are.</summary>
[method: Template(NelvoMasterInfoPopUp.ScreenName)]
public sealed class NelvoMasterInfoPopUp() : InfoPopUp(
    ScreenName, Header(400, AreaLand(IslandLook.Masters, 400, Reader("crown"), horizon: 0.5f).At(0, 0)),
    ("star", "MASTERS_INFO_STARS"), ("trophy", "MASTERS_INFO_TABLE"), ("crown", "MASTERS_INFO_ROUNDS"))
{
    /// <summary>
    /// A constant, because the template attribute on the constructor can't take a value made at run
    /// time.
    /// </summary>
    public const string ScreenName = "NelvoMasterInfoPopUp";

    [Sample("mastersInfo")] public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterInfoPopUp(), new ScreenArguments());
}

/// <summary>How the league works.</summary>
[method: Template(NelvoMasterLeaderboardInfoPopUp.ScreenName)]
public sealed class NelvoMasterLeaderboardInfoPopUp() : InfoPopUp(
    ScreenName, ReaderOnStage("trophy"), ("star", "MASTERS_LEAGUE_INFO_CROWNS"), ("coin", "MASTERS_LEAGUE_INFO_PRIZES"))
{
    public const string ScreenName = "NelvoMasterLeaderboardInfoPopUp";

    [Sample("leagueInfo")] public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterLeaderboardInfoPopUp(), new ScreenArguments());
}

/// <summary>How gems grow.</summary>
[method: Template(NelvoMasterGemInfoPopUp.ScreenName)]
public sealed class NelvoMasterGemInfoPopUp()
    : InfoPopUp(ScreenName, ReaderOnStage("gem"), ("gem", "MASTERS_GEM_INFO_GROWS"), ("gift", "MASTERS_GEM_INFO_PAYS"))
{
    /// <summary>
    /// The reward pop-up for a complete gem opens this screen by the same name, from its info
    /// button.
    /// </summary>
    public const string ScreenName = "NelvoMasterGemInfoPopUp";

    [Sample("gemInfo")] public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterGemInfoPopUp(), new ScreenArguments());
}
