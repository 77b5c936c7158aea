using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.GoldenTiles.Quests;
using Nelvora.Game.Lobby;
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

    private readonly PlayButton _playButton = new(isOnLobby: false);
    private IGoldenTileService? _quest;
    private GoldenTileQuestReporter? _reporter;

    [Template(ScreenName)]
    public GoldenTileExplanationPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Golden tiles", 1340, OnCloseButtonDown,
                Header(Sky, 330, Twinkles(700, 160), Icon("token", 210).At(0, -30)),
                Explanation("hand", "GOLDEN_TILES_FIND", "Golden tiles lie on the boards. Swallow them, and win!").Top(380),
                Explanation("gift", "GOLDEN_TILES_EARN", "They fill the bar in the lobby. Each full bar pays a prize.").Top(380 + ExplanationHeight),
                _playButton.Bottom(64)))
            .With(this);

    [Sample("goldenTiles")]
    public static SceneObject Tiles() => SampleOpening.Open(new GoldenTileExplanationPopUp(), new ScreenArguments());

    [Inject]
    public void Inject(IGoldenTileService quest, GoldenTileQuestReporter reporter) => (_quest, _reporter) = (quest, reporter);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        _playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.GoldenTilePopup);
        base.Activate(screenArguments);
        Report(GoldenTileQuestReporter.Displayed, "popup_displayed");
    }

    public void OnCloseButtonDown()
    {
        Close();
        Report(GoldenTileQuestReporter.Clicked, "close");
        Report(GoldenTileQuestReporter.Closed, "close");
    }

    private void Report(string what, string action)
    {
        if (_quest != null)
            _reporter?.Seen(what, _quest.CreateGaeEventStat(action, GoldenTileQuestReporter.Theme), Page);
    }
}
