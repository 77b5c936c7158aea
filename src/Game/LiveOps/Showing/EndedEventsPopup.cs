using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LiveOps;

/// <summary>A row for each event, and as high as they are.</summary>
public sealed class EndedEventsPopup : PopupViewBase, IPopupDataInitializable<List<EndedEvent>>
{
    public const string Address = "Popups/EndedEventsPopup";

    private const float RowWidth = 880, RowHeight = 200, Gap = 20, AroundRows = 440;

    private readonly SceneObject _panel, _rows = Column(Gap);

    [Template(Address)]
    public EndedEventsPopup()
    {
        SceneObject shade;
        Screen(
            shade = Shade(),
            _panel = Popup("Time is up!", AroundRows + RowHeight, Close, _rows.Top(150), Button("OK", Close).Bottom(64)))
            .With(this);
        _showScenario = [Meanwhile(Fade(shade, 0.72f)), Pop(_panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("endedEvents")]
    public static List<EndedEvent> Several() =>
    [
        new("trophy", "Star Cup", "Your place: {0}. Next time!", 14), new("stalk", "Beanstalk", "You climbed {0} of {1} leaves. Next time to the top!", 3, 7),
        new("palmIsland", "Sunny Island", "It has floated on. A new one is here, and your tokens came along!"),
    ];

    public void Initialize(List<EndedEvent> data)
    {
        List<LocalizedText> told = [];
        foreach (var ended in data)
        {
            var words = Label("", Ink, 660, lines: 2);
            told.Add(words);
            words.SetLocalization(ended.Words, ended.Words, ended.Values);
            _rows.Add(Card(Cream, RowWidth, RowHeight, Icon(ended.Picture, 130).Left(34), Label(ended.Name, LargeInk, 640).Top(16, 90), words.Top(88, 90)));
        }
        Alike(told);
        Placing.RectOf(_panel).SizeDelta = new(PopupWidth, AroundRows + data.Count * (RowHeight + Gap) - Gap);
    }
}
