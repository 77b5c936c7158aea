/*
 * Explains how an event is won, in a layout for tournaments and one for races. Initialize fills in
 * the numbers; after it either ShowInfo opens the panel, or ShowFtue lays a glass over the screen
 * with a bubble and a hand at the info button. EachFrame keeps that lesson on the button of the
 * popup behind, found by the id in Lesson. A tap on the glass leads on to ShowInfo, and reports go
 * out along the way.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The points for a win with this many stars.</summary>
public sealed class PayTableEntryView : Component
{
    private readonly LocalizedText pointText;

    public PayTableEntryView(int stars)
    {
        // The star count is also the key by which Initialize finds this row's entry in the pay
        // table.
        ActionItemCount = stars;
        var row = Row(4);
        for (var star = 0; star < stars; star++)
            row.Add(Icon("star", 70).SceneObject);
        Card(Cream, 270, 190, row.Top(24), (pointText = Label("", LargeInk, 240)).Bottom(22)).With(this);
    }

    public int ActionItemCount { get; }

    /// <summary>
    /// The argument fills {0}: with the key "{0} points", an earn of 30 reads "30 points" where the
    /// text isn't translated.
    /// </summary>
    public void SetValue(string key, int earn) => pointText.SetLocalization(key, key, earn);
}

/// <summary>Explains an event. The first time a hand points to what is to be read.</summary>
public class TournamentInfoComponent : PopupViewBase, IPopupDataInitializable<TournamentInfoPopUpViewData>, IEachFrame
{
    /// <summary>The id of the object that the tutorial points at, if it exists.</summary>
    internal const string Lesson = "tournamentInfo";

    private const string earnTextKey = "{0} points";
    private const float BubbleMargin = 0.05f;

    private readonly List<PayTableEntryView> payTableView = [];
    private readonly LessonBubble _bubble = new(820);
    private readonly TutorialHandController _hand = new();
    private LocalizedText? _startersText;
    private ScenarioBase? showFtueScenario, showInfoScenario, _pointScenario;
    private SceneObject? _pointed;
    private string _source = "";
    private TutorialInjector _things = null!;
    private ILogger _logger = null!;

    /// <summary>
    /// Without a bar there is no controller either, and MultiplierProgress.Show then logs that
    /// instead of playing.
    /// </summary>
    protected TournamentInfoComponent(GenericProgressBarComponent? bar) =>
        _multiplierViewController = bar == null ? null : new() { barComponent = bar };

    protected TournamentInfoPopUpViewData Data { get; private set; } = new();
    protected GenericProgressViewController? _multiplierViewController { get; }

    [Template("TournamentInfo")]
    public static TournamentInfoComponent OfTournament()
    {
        var bar = new TournamentPopupMultiplierBarComponent();
        var info = new TournamentInfoComponent(bar);
        // The rows go to two places: onto the page to be seen, and into payTableView, because
        // Initialize writes points only to rows in that list.
        List<PayTableEntryView> rows = [new(1), new(2), new(3)];
        info.payTableView.AddRange(rows);
        info.Build(1640, ReaderOnStage("trophy"),
            Label("Win levels to get points. The more stars, the more points!", LargeInk, 860, lines: 2).Top(ExplanationTop - 16),
            Row(24, rows[0], rows[1], rows[2]).Top(ExplanationTop + 144),
            Label("Win again and again, and each win counts more. Lose a level, and your streak begins anew.", Ink, 860, lines: 2)
                .Top(ExplanationTop + 370),
            bar.Top(ExplanationTop + 500),
            Explanation("trophy", "Be among the first when the time is up, and win a prize!").Top(ExplanationTop + 670));
        return info;
    }

    [Template("RaceInfo")]
    public static TournamentInfoComponent OfRace()
    {
        var info = new TournamentInfoComponent(null);
        // The label is kept in _startersText while the arguments are being built, so that
        // Initialize can put the number of players into it later.
        info.Build(HeightExplaining(3), Meadow(400, Reader("flag")),
            Explanation(Icon("flag", 170).SceneObject, info._startersText = ExplainingWords("{0} players start together.")).Top(ExplanationTop),
            Explanation("star", "Each level that you win brings you one step further.").Top(ExplanationTop + ExplanationHeight),
            Explanation("trophy", "The first at the goal wins the prize, all others try again.").Top(ExplanationTop + 2 * ExplanationHeight));
        return info;
    }

    [Inject]
    public void Inject(ILogger logger, TutorialInjector things) => (_logger, _things) = (logger, things);

    /// <summary>The lesson's button lies on that of the popup behind, which may still be opening.</summary>
    public void EachFrame()
    {
        // Nothing moves until the lookup gives an object that is active in the scene and Build has
        // set _pointed.
        if (_things.GetTutorialObjectById(Lesson) is not { SceneObject.ActiveInHierarchy: true } button || _pointed == null)
            return;
        Placing.RectOf(_pointed).Position = button.Transform.Position;
        _bubble.PointAt(Placing.RectOf(button), BubbleMargin);
        // The bubble is below the button, so the hand comes from the middle of the screen.
        _hand.SetPosition(button.Transform.Position);
        // A product above zero gives -1, zero or less gives 1. With a Reading of 1, a button at X
        // = 300 gives -1 and one at X = -300 gives 1, so the hand comes from the side away from
        // the nearer edge.
        _hand.ComeFrom(new Vector2(button.Transform.Position.X * Placing.RectOf(_hand).Reading > 0 ? -1 : 1, 0), button);
    }

    public void Initialize(TournamentInfoPopUpViewData data)
    {
        Data = data;
        // An event that is over needs no explanation.
        Listen<LiveOpAbortSignal>(Close, data.ViewData.Id);
        // The label's own key is handed back, so only the number changes. Layouts without this
        // label skip the line.
        _startersText?.SetLocalization(_startersText.LocalizedKey, _startersText.LocalizedKey, data.LeaderboardSize);
        // The task can be dropped, since Show catches its own failures and Token lets it be
        // cancelled.
        if (data.GenericProgressViewData != null)
            MultiplierProgress.Show(_multiplierViewController, data.GenericProgressViewData, data.ViewData.Id, "info", _logger, Token).Forget();
        foreach (var row in payTableView)
        {
            // The entry whose Value equals the row's stars gives the points: Value 2 with Earn 20
            // puts 20 on the row with two stars. Without a pay table the rows keep their text.
            if (data.ClientPayTable?.AttemptWin?.Find(entry => entry.Value == row.ActionItemCount) is { } entry)
                row.SetValue(earnTextKey, entry.Earn);
        }
    }

    public virtual void ShowInfo(string source)
    {
        _source = source;
        showInfoScenario.ExecuteSafe();
        ReportTrigger(TournamentAnalyticTriggerType.InfoPopupAppeared, source);
        // The flag in the data decides here, not whether ShowFtue has run.
        if (Data.ShouldShowFtue)
            ReportTrigger(TournamentAnalyticTriggerType.FtueInfoClicked, _source);
    }

    public void ShowFtue(string source)
    {
        _source = source;
        showFtueScenario.ExecuteSafe();
        ReportTrigger(TournamentAnalyticTriggerType.FtuePopupAppeared, source);
        SignalBus.Get<TournamentFtuePopupShownSignal>().Invoke(Data.ViewData.Id);
        ReportTrigger(TournamentAnalyticTriggerType.FtueHandShown, source);
    }

    public void OnInfoButtonClicked()
    {
        // These reports must come before ShowInfo: the second one needs the source that ShowFtue
        // stored, and ShowInfo overwrites _source with "info_clicked".
        ReportTrigger(TournamentAnalyticTriggerType.FtuePopupClosed, "info_clicked");
        ReportTrigger(TournamentAnalyticTriggerType.FtueHandRemoved, _source);
        ShowInfo("info_clicked");
    }

    public override void Close()
    {
        // Closing can be asked for by the OK button, by the popup itself and by the signal that
        // the event is aborted. Once the popup counts as closed, further calls stop here, so the
        // reports aren't repeated.
        if (IsClosed)
            return;
        base.Close();
        ReportTrigger(TournamentAnalyticTriggerType.InfoPopupClosed, "background_clicked");
        if (Data.ShouldShowFtue)
            ReportTrigger(TournamentAnalyticTriggerType.FtueInfoClosed, "info_clicked");
    }

    protected void Build(float height, SceneObject place, params ReadOnlySpan<SceneObject> parts)
    {
        SceneObject panel, page, lesson, button;
        page = Group(PopupWidth, height, parts);
        page.Add(place);
        page.Add(Button("OK", Close).Bottom(64));
        _bubble.Said.SetLocalization("New here? Tap to see how it works!", "New here? Tap to see how it works!");
        // The button sits in a group of no size: EachFrame moves the group to the real button,
        // while _pointScenario pulses the button inside it without disturbing that position.
        _pointed = Group(0, 0, button = IconButton("info", OnInfoButtonClicked, Blue, 130).At(0, -4).SceneObject).At(0, 0);
        // The whole glass can be pressed, not just the button, and both lead to
        // OnInfoButtonClicked.
        lesson = Screen(
            Pressable(Glass().Add(_bubble.SceneObject).Add(_pointed).Add(_hand.SceneObject), "lesson", OnInfoButtonClicked));
        // The lesson starts switched off, so a popup opened straight through ShowInfo doesn't show
        // it.
        Screen(Shade(), panel = Popup(Quiet, "How it works", height, Close, page.Top(0)).At(0, 0), lesson.Off()).With(this);
        _pointScenario = Loop(Shift(_hand.Finger, y: -40, seconds: 0.4f), Shift(_hand.Finger, seconds: 0.25f), Pulse(button, 1.15f));
        showInfoScenario = [Hide(lesson), Pop(panel)];
        // The hand's loop comes last, after the fade, and is a scenario of its own that Call
        // starts.
        showFtueScenario = [Hide(panel), Show(lesson), Fade(lesson, 1, from: 0), Call(_pointScenario.Execute)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    protected void ReportTrigger(TournamentAnalyticTriggerType type, string source) =>
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(Data.ViewData.Id, type, source));
}
