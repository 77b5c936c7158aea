/*
 * Builds what the player sees of the pass and holds the small methods that change it. The
 * constructor puts the whole screen together once, with the parts that come and go switched off;
 * the other half of the class then fills in the data and runs the animations. ShowTip and CloseTip
 * share the explained card with Explain, which is how a second tap closes a bubble. Sheet, Column
 * and the track all get their height from Between, and the samples at the middle provide data for
 * showing the popup without a real pass.
 */
using Nelvora.Engine;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.ScenarioEditor;
using static Nelvora.Engine.Canvases.CanvasRenderer;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

public sealed partial class NelvoPassMainPopupView
{
    /// <summary>
    /// Tops are distances from the upper edge of the screen, LowerHeight is one from the lower
    /// edge. The list starts at 912 + 53 = 965, half-way down the heads, so that rows disappear
    /// behind them and not at a visible edge.
    /// </summary>
    private const float SceneHeight = 800, PanelTop = 616, HeadsTop = 912, HeadHeight = 106,
        ListTop = HeadsTop + HeadHeight / 2, LowerHeight = 210, ColumnWidth = 470;

    private readonly TimerView _timer;
    private readonly NelvoPassProgressBarController _progressBarController = new();
    private readonly RecyclingList<NelvoPassMissionItemData> _list;
    private readonly Button _activateButton;
    private readonly ParticleSystem _treasure = Sparkles(420);
    /// <summary>
    /// The guard lies over the screen but under the close button, so the player can still leave
    /// while the tutorial is being prepared.
    /// </summary>
    private readonly SceneObject _infoPanel, _bought, _tip, _guard = Glass().Off();
    private readonly LocalizedText _tipWords, _price;
    private readonly ScenarioBase _boughtScenario;

    [Template("NelvoPassMainPopup")]
    public NelvoPassMainPopupView()
    {
        SceneObject cove, goldenHead;
        // Rows are reused among items with the same elementType, so the heights here have to agree
        // with the views that NewRow creates. The padding at the top is 14 + 53 = 67: it brings
        // the first row out from behind the heads, 14 below their lower edge.
        _list = new(
            NewRow,
            static item => item.elementType == NelvoPassScrollElement.Vault ? NelvoPassVaultEntryView.Height : NelvoPassMissionEntryView.Height)
        {
            TemplateOf = static item => item.elementType,
            Padding = new Margins(0, 14 + HeadHeight / 2, 0, 30),
        };
        // Created without a height, which Between gives it below. The clear image takes touches
        // where there is no row, and the mask cuts the rows off at the track's edges.
        var track = Group(DesignWidth, 0);
        track.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        track.Add(new Mask());
        track.Add(_list);
        _tipWords = Pieces.Tooltip("", 460);
        // Parts are listed from back to front: the track comes before the heads that cover it, and
        // the info panel comes last. The track ends 30 behind the upper edge of the lower bar,
        // which the list's bottom padding of 30 makes up for.
        Screen(
            PageGround(Violet.Bottom), cove = Panorama("passCove", SceneHeight),
            Sheet(PanelTop, 0),
            Column(Blue, -1), Column(Orange, 1),
            Between(track, ListTop, LowerHeight - 30),
            Card(Blue, ColumnWidth, HeadHeight, Label("Free", RibbonWords.On(Blue), ColumnWidth - 60).At(0, 4))
                .Top(HeadsTop, -NelvoPassMissionEntryView.ColumnX),
            // The track itself has a head, too: rows slide under all three.
            Card(Violet, 2 * NelvoPassMissionEntryView.ColumnX - ColumnWidth, HeadHeight, Icon("flag", 72).At(0, 2)).Top(HeadsTop),
            goldenHead =
                Card(Orange, ColumnWidth, HeadHeight, Row(14, Icon("crown", 70), Hugging(Label("Golden Road", RibbonWords, 0), 320)).At(0, 4))
                .Top(HeadsTop, NelvoPassMissionEntryView.ColumnX),
            Ribbon("Season Pass", 880, EventLooks.SeasonPass, 156).Top(PanelTop - 92),
            _progressBarController.Top(PanelTop + 96),
            LowerBar(LowerHeight,
                // Calmer than the prizes that wait above.
                (_activateButton = PriceButton("Go golden!", OnActivateClicked, out _price, currency: null, 850, 155, "crown", Orange)).At(0, 2),
                _bought = Card(Gold, 720, 130, Row(20, Icon("tick", 80), Hugging(Label("The golden road is yours", LargeInk, 0), 540)).At(0, 4))
                    .At(0, 6)
                    .Off()),
            Group(0, 0).Top(370).With(_treasure),
            _timer = Timer(270, TimeFormatterKind.LegacyDurationFormatter).Top(86),
            Sides(PageInfo(OnInfoButtonPressed)),
            _guard,
            Sides(PageCross(OnCloseButtonPressed)),
            _tip = _tipWords.Whole.At(0, 0).Off(),
            _infoPanel = InfoPanel().Off())
            .With(this);
        _activateButton.SceneObject.Add(Gleam(850, 140).At(0, 7));
        // Otherwise the ribbon would hide the treasure's guard.
        Placing.RectOf(cove).AnchoredPosition = new Vector2(0, 74);
        _progressBarController.SceneObject.Add(new TutorialObject(TutorialIdMap.NelvoPassFtueStep2));
        goldenHead.Add(new TutorialObject(TutorialIdMap.NelvoPassFtueStep3));
        // Needs the list, so it can't be created before it.
        _missionProgressViewController = new NelvoPassMissionProgressViewController(_list);
        // OpenRoad calls ShowBought before it plays this, so the card is already active when it
        // pops.
        _boughtScenario = [Sound(SoundFxType.NewNelvoPassUnlock), Pop(_bought)];
        _showScenario = [Arrive(SceneObject)];
        _hideScenario = [Sink(SceneObject)];
    }

    [Sample("pass")]
    public static NelvoPassMainPopupViewData HalfWay() => Seen(points: 1340, isPurchased: false);

    [Sample("passBought")]
    public static NelvoPassMainPopupViewData Bought() => Seen(points: 1340, isPurchased: true);

    [Sample("passVault")]
    public static NelvoPassMainPopupViewData InTheVault() => Seen(points: 10400, isPurchased: true);

    /// <summary>Nothing was won since the last look, so nothing moves.</summary>
    private static NelvoPassMainPopupViewData Seen(int points, bool isPurchased)
    {
        var pass = SamplePass.Make(points, isPurchased);
        // Initialize reads this as the progress before. It then equals the present one, and
        // TryShowProgress returns at once.
        SaveProgress(pass);
        return pass;
    }

    /// <summary>
    /// The first step gets a flag of its own, and since elementType is also the template, its row
    /// isn't reused for an ordinary step.
    /// </summary>
    private IRow<NelvoPassMissionItemData> NewRow(NelvoPassMissionItemData item) =>
        item.elementType == NelvoPassScrollElement.Vault
            ? new NelvoPassVaultEntryView(OnVaultClick)
            : new NelvoPassMissionEntryView(Claim, Explain, item.elementType == NelvoPassScrollElement.InitialMission);

    /// <summary>
    /// Button and card share one place, so just one of them is on. Initialize may hide the button
    /// afterwards, and therefore has to call this first.
    /// </summary>
    private void ShowBought(bool isBought)
    {
        _activateButton.SceneObject.Active = !isBought;
        _bought.Active = isBought;
    }

    private void ShowTip(string words, SceneObject over)
    {
        _tipWords.SetLocalization(words, words);
        // Raises the bubble by 0.4 of the card's scaled height: 40 for a card 200 high at a scale
        // of 0.5.
        _tip.Transform.Position = over.Transform.Position + new Vector3(0, Placing.RectOf(over).Size.Y * 0.4f * over.Transform.Scale.Y, 0);
        _tip.Active = true;
        _explained = over;
    }

    /// <summary>Closes the bubble at any touch.</summary>
    private void CloseTip(PointerEvent touch)
    {
        // Runs when the finger goes down, before the tap reaches Explain. On a second tap the card
        // has moved to _explainedBefore, so Explain returns and the bubble stays closed. A third
        // tap finds null there and opens it again.
        _tip.Active = false;
        _explainedBefore = _explained;
        _explained = null;
    }

    private SceneObject InfoPanel() => Group(0, 0, Shade(), HowItWorks(Seaside(400, Reader("shell")), OnCloseInfoPopupPressed,
        Explanation("shell", "Every level you win brings shells"),
        Explanation("gift", "A full bar is a step, and each step brings a reward"),
        Explanation("crown", "The golden road doubles them: also for the steps that you have done")).At(0, 40)).Fill();

    private static SceneObject Sheet(float top, float bottom)
    {
        var sheet = Group(0, 0);
        sheet.Add(new Image { Sprite = Surfaces.Strip(66), Mode = ImageMode.Sliced });
        // Goes 80 beyond the given bottom edge, so with 0 the sheet's lower end lies off the
        // screen.
        Between(sheet, top, bottom - 80);
        var rect = Placing.RectOf(sheet);
        // Between has anchored the sheet to the middle; this widens it to the full screen. The
        // height stays right, because the vertical anchors are still 0 and 1.
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        return sheet;
    }

    /// <summary>The ground of a road.</summary>
    private static SceneObject Column(Look look, int side)
    {
        var column = Group(ColumnWidth, 0);
        column.Add(new Image { Sprite = Surfaces.Lit(look) });
        Between(column, HeadsTop + HeadHeight / 2, 0);
        // Has to follow Between, which sets the horizontal position to 0. A side of -1 moves the
        // column to the left, 1 to the right.
        Placing.RectOf(column).AnchoredPosition += new Vector2(side * NelvoPassMissionEntryView.ColumnX, 0);
        return column;
    }

    /// <summary>Stretches a part between two edges, so that it is as high as the screen allows.</summary>
    private static SceneObject Between(SceneObject part, float top, float bottom)
    {
        var rect = Placing.RectOf(part);
        rect.AnchorMin = new Vector2(0.5f, 0);
        rect.AnchorMax = new Vector2(0.5f, 1);
        // With anchors at both ends, SizeDelta is added to the parent's height. For top 965 and
        // bottom 180 it is -1145, so a screen of 2000 leaves 855. The middle then moves by (180 -
        // 965) / 2 = -392.5, which puts both edges where they belong. The width is kept.
        rect.SizeDelta = rect.SizeDelta with { Y = -top - bottom };
        rect.AnchoredPosition = new Vector2(0, (bottom - top) / 2);
        return part;
    }
}
