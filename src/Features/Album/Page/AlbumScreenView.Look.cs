/*
 * Builds the look of the album page: the constructor assembles the tree of scene objects and
 * stores the parts that change later in fields, which Initialize and ShowProgress then fill from
 * the album's data. The panel's header, hint and grid of sets are placed by sums of the shared
 * heights, so a change to one constant moves everything below it. Camp draws the scenery behind
 * the page, and a popup can use it too, with the ground further down. Sample puts the finished
 * page into the lobby and fills it with made-up progress.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Engine.Canvases.CanvasRenderer;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

public sealed partial class AlbumScreenView
{
    /// <summary>
    /// With Lower at 92, the panel starts at 698. Its height is the rest of DesignHeight, and the
    /// tags on its upper edge are placed relative to it.
    /// </summary>
    internal const float PanelTop = 606 + Lower, PanelWidth = 1085;

    /// <summary>
    /// Pitch is the distance from one row of sets to the next: the height of a set and a gap of 16.
    /// </summary>
    private const float SceneHeight = 900, Lower = 92, HeadHeight = 220, HintHeight = 92, Pitch = SetComponentView.Height + 16;

    private readonly TimerView _timer;
    private readonly LocalizedText _round;
    private readonly ProgressBarComponent _progress;
    private readonly RewardsHolderView _chestContents = new() { PictureSize = 76, HasAmountsBeside = true };
    private readonly RecyclingList<SetViewData> _sets;
    private readonly ScenarioBase _albumCompletedScenario;
    private readonly AlbumInfoScreenScrollSnap _info = new();
    private readonly SceneObject _groupButton;

    [Template("AlbumScreenView")]
    public AlbumScreenView()
    {
        const float panelHeight = DesignHeight - PanelTop;
        // These two need no fields, because only the scenario at the end of the constructor uses
        // them. They sit on the same edge, so "Album complete!" starts switched off and takes the
        // place of "Grand prize" when ShowProgress finds the last card collected.
        SceneObject prize, done;
        Group(0, 0,
            Camp(),
            new PageStrip(),
            Ribbon("Album", 760, Orange, 130).Top(PageStrip.Below),
            _timer = Timer(250, TimeFormatterKind.LegacyDurationFormatter).Top(326),
            Panel(PanelWidth, panelHeight,
                Header(
                    Violet, PanelWidth, HeadHeight, _chestContents.At(0, 28), Icon("cards", 92).Corner(Vector2.Zero, 34, 6),
                    CountingBar(880, 64, out _progress, Green).Bottom(14, 44)),
                Row(14, Icon("albumPack", 76), Hugging(Label("Win levels and open chests: that brings packs of cards", Ink, 0), 900))
                    .Top(HeadHeight + 14),
                _sets = Grid(
                    3 * SetComponentView.Width + 80, panelHeight - HeadHeight - HintHeight - TabBarHeight,
                    3, Pitch, static () => new SetComponentView())
                    .Top(HeadHeight + HintHeight + 18)).Top(PanelTop),
            prize = Tag("Grand prize", 330, Pink, 74).Top(PanelTop - 40).Whole,
            done = Tag("Album complete!", 480, Green, 84).Top(PanelTop - 46).Whole.Off(),
            _round = Tag("", 110, Blue, 66).Top(326, 210).Off(),
            _groupButton = IconButton("team", OnTradingGroupButtonClicked, Blue, 112).Top(PageStrip.Below + 14, -PageStrip.Menu),
            IconButton("info", _info.Show, Blue, 112).Top(PageStrip.Below + 14, PageStrip.Menu),
            _info)
            .Fill().With(this);
        _chestContents.SceneObject.Add(new TutorialObject(CardsLiveOpConst.TutorialStep5));
        _albumCompletedScenario = [Hide(prize), Show(done), Pop(done)];
    }

    /// <summary>Behind the page.</summary>
    /// <param name="lowered">How much lower the ground lies than there.</param>
    internal static SceneObject Camp(float lowered = 0)
    {
        var ground = Group(0, 0).Fill();
        ground.Name = "albumCampGround";
        ground.Add(new Image { Sprite = Picture(ground.Name) });
        // Only the sky is behind the strip.
        var (camp, above) = (Panorama("albumCamp", SceneHeight, sideHeight: DesignHeight), Group(0, Lower + lowered + 2).Top(0));
        // The panorama moves down by Lower as well as by lowered, while the ground moves by
        // lowered alone.
        Placing.RectOf(camp).AnchoredPosition = new(0, -Lower - lowered);
        Placing.RectOf(ground).AnchoredPosition = new(0, -lowered);
        // Anchors from (0, 1) to (1, 1) stretch the sky along the whole upper edge, whatever the
        // width of the window. Its height is what the panorama was moved down plus 2, so no gap
        // opens between them: 94 on the page, and 639 when lowered is 545.
        Placing.RectOf(above).AnchorMin = Vector2.UnitY;
        Placing.RectOf(above).AnchorMax = Vector2.One;
        above.Name = "albumCampSky";
        above.Add(new Image { Sprite = Picture(above.Name) });
        var scenery = Group(0, 0, ground, camp, above).Fill();
        // In a narrow window, the neighbouring pictures would cover the lobby's other pages.
        scenery.Add(new Mask());
        return scenery;
    }

    [Sample("album")]
    public static SceneObject Sample()
    {
        // The data is made and handed over only once the screen is shown, so building the sample
        // reads no files yet.
        var view = new AlbumScreenView();
        return SampleOpening.InLobby(Screen(view.SceneObject).With(new WhenShown(() => view.Initialize(SampleAlbum.Make()))), place: 1);
    }
}
