/*
 * Shows the help page about golden tiles, with a play button, and reports when it is displayed and
 * closed. The constructor builds the whole layout, Inject then supplies the quest and the
 * reporter, and Activate sets up the play button and sends the first report. Inject must therefore
 * come before Activate and before any press of the cross.
 */
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Features.GoldenTiles.Quests;
using Nelvora.Game.Lobby;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Streaks;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.GoldenTiles.Lobby;

/// <summary>Tells how golden tiles are found and what they earn.</summary>
public sealed class GoldenTileExplanationPopUp : PopUp
{
    public const string ScreenName = "GoldenTileExplanationPopUp", Page = "Info";

    /// <summary>
    /// The explanations are placed from this height: the first starts at 460 + 50 = 510, the second
    /// one ExplanationHeight below it.
    /// </summary>
    private const float HeaderHeight = 460;

    private readonly PlayButton _playButton = new(isOnLobby: false);
    private IGoldenTileService _quest = null!;
    private GoldenTileQuestReporter _reporter = null!;

    [Template(ScreenName)]
    public GoldenTileExplanationPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Golden tiles", 1372, OnCloseButtonDown,
                Meadow(
                    HeaderHeight, HolePicture(520, 168).Bottom(46), Tile(-160, 0, 0),
                    Tile(0, 46, 0.35f), Tile(160, 0, 0.7f), Twinkles(760, 240).At(0, 40), Reader(-370)),
                Explanation("token", "GOLDEN_TILES_FIND", "Swallow golden tiles, win the level, and they’re yours!").Top(HeaderHeight + 50),
                Explanation("gift", "GOLDEN_TILES_EARN", "They fill the bar in the lobby. Each full bar pays a prize.")
                    .Top(HeaderHeight + 50 + ExplanationHeight),
                _playButton.Bottom(64)))
            .With(this);

    /// <summary>A tile that is about to fall into the hole.</summary>
    private static SceneObject Tile(float x, float y, float phase)
    {
        // The icon floats inside a group, and the group holds the place, so that the motion
        // doesn't disturb the position. The phases 0, 0.35 and 0.7 keep the three tiles from
        // moving in step.
        var tile = Icon("token", 140).At(0, 0).SceneObject;
        tile.Add(new Floating(height: 12, seconds: 1.6f, swing: 5, phase: phase));
        return Group(140, 140, tile).At(x, y);
    }

    [Sample("goldenTiles")]
    public static SceneObject Tiles() => SampleOpening.Open(new GoldenTileExplanationPopUp(), new ScreenArguments());

    [Inject]
    public void Inject(IGoldenTileService quest, GoldenTileQuestReporter reporter) => (_quest, _reporter) = (quest, reporter);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        // The location tells the play button that it was opened from this popup.
        _playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.GoldenTilePopup);
        base.Activate(screenArguments);
        Report(GoldenTileQuestReporter.Displayed, "popup_displayed");
    }

    public void OnCloseButtonDown()
    {
        // One press gives two reports, first the click and then the closing, both with the action
        // "close".
        Close();
        Report(GoldenTileQuestReporter.Clicked, "close");
        Report(GoldenTileQuestReporter.Closed, "close");
    }

    /// <summary>
    /// The statistics are created anew for each report, so they come from the quest as it is at
    /// that moment.
    /// </summary>
    private void Report(string what, string action) =>
        _reporter.Seen(what, _quest.CreateGaeEventStat(action, GoldenTileQuestReporter.Theme), Page);
}
