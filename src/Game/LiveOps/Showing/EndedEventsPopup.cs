/*
 * Shows the messages about ended events as a column of cards, and grows while it is open.
 * EndedEvents opens it with a property that holds the events. Initialize draws those present and
 * then listens, so a message that arrives later adds a card to the same popup. Show serves both
 * cases: it gets the whole array each time and fits the panel's height to it.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LiveOps;

/// <summary>A row for each event, and as high as they are.</summary>
public sealed class EndedEventsPopup : PopupViewBase, IPopupDataInitializable<BindableProperty<EndedEvent[]>>
{
    public const string Address = "Popups/EndedEventsPopup";

    private const float RowWidth = 922, RowHeight = 216, Gap = 16, WordsWidth = 690, ResultWidth = 200, AboveRows = 130, BelowRows = 284;

    /// <summary>With more rows, a small window has no room for the scene.</summary>
    private const int MostBelowScene = 4;

    private readonly SceneObject _panel, _scene, _rows = Column(Gap);
    /// <summary>
    /// Its count is also the number of rows that stand already.
    /// </summary>
    private readonly List<LocalizedText> _told = [];

    [Template(Address)]
    public EndedEventsPopup()
    {
        Screen(
            Shade(),
            _panel = Popup(Quiet, "Time is up!", AboveRows + BelowRows, Close,
                _scene = NightCamp(Asleep("owl", 250, -110), OnPath(Icon("hourglass", 220).SceneObject, 130)),
                _rows.Bottom(BelowRows),
                Button("OK", Close).Bottom(64)))
            .With(this);
        _showScenario = [Pop(_panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("endedEvents")]
    public static BindableProperty<EndedEvent[]> Several() => new()
    {
        Value =
        [
            new("trophy", "Star Cup", "Next time!") { Result = 14.ToLocalizedPlace() },
            new("stalk", "Beanstalk", "Next time to the top!") { Result = "3/7" },
            new("palmIsland", "Sunny Island", "It has floated on. A new one is here, and your tokens came along!"),
        ],
    };

    public void Initialize(BindableProperty<EndedEvent[]> data)
    {
        Show(data.Value);
        data.ValueChanged += Show;
        // The property comes from EndedEvents, so the handler has to be taken off it when the
        // popup ends.
        AtEnd(() => data.ValueChanged -= Show);
    }

    /// <summary>Adds rows for those that it doesn't show yet.</summary>
    private void Show(EndedEvent[] events)
    {
        // Rows drawn earlier are left alone, so new events must come at the end of the array, as
        // EndedEvents.Tell adds them. With two rows standing and three events, only the third gets
        // a card.
        foreach (var ended in events.Skip(_told.Count))
        {
            // Only the name is on the same line as the result.
            var nameWidth = ended.Result.Length > 0 ? WordsWidth - ResultWidth : WordsWidth;
            var (words, result) = (Folding(Label("", Ink.At(50), WordsWidth, align: -1), 100), Label("", LargeInk.At(76), ResultWidth, align: 1));
            _told.Add(words);
            result.SetNonLocalizedText(ended.Result);
            words.SetLocalization(ended.Words, ended.Words, ended.Values);
            _rows.Add(Card(Cream, RowWidth, RowHeight,
                Card(Sky, 144, 144, Icon(ended.Picture, 116).At(0, 0)).Left(24),
                Label(ended.Name, LargeInk.At(68), nameWidth, align: -1).Left(192, 58), words.Left(192, -38), result.Right(30, 58)));
        }
        Alike(_told);
        _scene.Active = events.Length <= MostBelowScene;
        // Each row brings its height and a gap, but the last needs no gap. Five events hide the
        // scene and give 130 + 5 * 232 - 16 + 284 = 1558. With up to four, MeadowHeight + 42 takes
        // the place of the 130.
        Placing.RectOf(_panel).SizeDelta = new(
            PopupWidth, (_scene.Active ? MeadowHeight + 42 : AboveRows) + events.Length * (RowHeight + Gap) - Gap + BelowRows);
    }
}
