/*
 * Builds the list that MoreIcons opens for the lobby icons it has folded away. The constructor
 * lays out a panel of one row's height; Initialize then makes the rows, resizes the panel and
 * composes the opening animation. RowOf reads an icon's state once, so badge, colour and button
 * stay as they were when the list opened, while the clock follows the event's own time. A tap ends
 * in Choose, which either explains a lock or closes the list and passes the click to the icon.
 * After the closing, MoreIcons reads LeadsOn to decide whether the list should come back later.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>In the order of the list.</summary>
public sealed record MoreEvents(List<LobbyIcon> Icons);

/// <summary>The events that have no place of their own in the lobby, each with the time that it has left and with what waits there.</summary>
public sealed class MoreEventsPopup : PopupViewBase, IPopupDataInitializable<MoreEvents>
{
    public const string Address = "Popups/MoreEventsPopup";

    /// <summary>
    /// Pitch is the distance from one row's top to the next, so the gap is 176 - 158 = 18. Above
    /// and Below are the panel's margins around the scrolled view.
    /// </summary>
    private const float RowWidth = 922, RowHeight = 158, EndWidth = 264, NameLeft = 174, Pitch = 176, Above = 108, Below = 24;

    /// <summary>However many events there are, each row stays where the player has met it: the list grows only downwards.</summary>
    private const float PanelTop = 600;

    /// <summary>With more rows, the list can be scrolled.</summary>
    private const int MostRows = 8;

    private static readonly TextStyle EventName = Ink.At(46), Soft = new(38, Engine.Color.Hex("7E68B0"));

    /// <summary>
    /// The panel and the view are kept because Initialize must resize both once the number of rows
    /// is known.
    /// </summary>
    private readonly SceneObject _panel, _view, _rows = Column(Pitch - RowHeight);

    [Template(Address)]
    public MoreEventsPopup()
    {
        _view = Group(RowWidth, Pitch, _rows.Top(0));
        _view.Add(new Mask { Radius = 40 });
        // The tint is clear but the image still takes touches, so a drag that starts in the gap
        // between two rows reaches the scrolled view too.
        _view.Add(new Image { Tint = Engine.Color.Clear, RaycastTarget = true });
        _view.Add(new ScrollView { Content = Placing.RectOf(_rows) });
        Screen(
            Shade(),
            _panel = Popup("Events", Above + Pitch + Below, Close, _view.Bottom(Below)).Top(PanelTop))
            .With(this);
        _hideScenario = [Fade(SceneObject, 0, 0.15f)];
    }

    /// <summary>
    /// Seven rows need 7 * 176 = 1232, less than the limit of 8.5 rows, so this sample shows the
    /// list at its full height.
    /// </summary>
    [Sample("moreEvents")]
    public static MoreEvents Seven()
    {
        (string Picture, string Name, Look Look)[] events =
        [
            ("bag", "Offers", Pink), ("hammer", "Treasure dig", EventLooks.TreasureDig),
            ("gardenDaisy", "Bloom Garden", EventLooks.BloomGarden), ("trophy", "Star Cup", EventLooks.StarCup),
            ("savePiggy", "Rescue", Blue), ("flag", "Meadow Dash", EventLooks.MeadowDash), ("stalk", "Beanstalk", EventLooks.Beanstalk),
        ];
        return new([.. events.Select(static (one, place) => new SampleIcon(one.Picture, one.Name, one.Look, place))]);
    }

    /// <summary>True if the popup has closed because the player wants to open one of the events.</summary>
    public bool LeadsOn { get; private set; }

    /// <summary>
    /// Expects to run once for a popup, since it adds to the rows without clearing them.
    /// </summary>
    public void Initialize(MoreEvents data)
    {
        // An event may have ended while the list was loading.
        var rows = data.Icons.FindAll(static icon => icon.Alive()).ConvertAll(RowOf);
        rows.ForEach(row => _rows.Add(row));
        // The extra half row leaves a ninth one cut off, which shows that the list goes on: eight
        // rows give 1408, nine or more give 1496. View and panel must grow by the same height, or
        // the margins no longer fit.
        var height = MathF.Min(rows.Count, MostRows + 0.5f) * Pitch;
        Placing.RectOf(_view).SizeDelta = new(RowWidth, height);
        Placing.RectOf(_panel).SizeDelta = new(PopupWidth, Above + height + Below);
        List<BaseCommand> steps = [Meanwhile(Pop(_panel))];
        // Rows beyond the ninth start outside the view, so they get no animation. Each wait delays
        // the next row by 0.04 seconds, and nine rows have all started within 0.36.
        foreach (var row in rows.Take(MostRows + 1))
            steps.AddRange([Meanwhile(ComeFrom(row, y: -60, seconds: 0.25f)), Wait(0.04f)]);
        _showScenario = [.. steps];
        SceneObject.Add(_showScenario);
    }

    private SceneObject RowOf(LobbyIcon icon)
    {
        var tile = SmallTile(icon.Picture, icon.Look);
        Placing.RectOf(tile).IsGrey = icon.IsLocked;
        // An icon can be due without a count of rewards; it then gets the exclamation mark instead
        // of a zero.
        if (icon.IsDue)
            tile.Add(Badge(icon.UnclaimedRewards > 0 ? $"{icon.UnclaimedRewards}" : "!", 50).Whole.At(60, 52));
        var (name, facts) = (Label("", EventName, 420, align: -1), Row(30));
        name.SetNonLocalizedText(icon.Named);
        // The same limits as in LobbyIcon.ShowsTime: neither a time that has run out nor
        // TimeSpan.MaxValue gets a clock.
        if (icon.IconData is ITimeData { TimeLeft: { Value: var left } time } && left > TimeSpan.Zero && left < TimeSpan.MaxValue)
            facts.Add(Clock(time));
        // With a button at the row's end, the standing moves below the name. Without one, EndOf
        // shows it there in large, so it never appears twice.
        if (icon.Standing is { } standing && HasButton(icon))
            facts.Add(Amount(standing, 46, Soft));
        var row = Card(icon.IsDue || icon.Waiting.Length > 0 ? Gold : Cream, RowWidth, RowHeight, tile.Left(18), EndOf(icon, tile).Right(28));
        // The name moves up to make room for the facts, and stays in the middle when there are
        // none.
        if (facts.ChildCount > 0)
            row.Add(name.SceneObject.Left(NameLeft, 30)).Add(facts.Left(NameLeft, -34));
        else
            row.Add(name.SceneObject.Left(NameLeft));
        return Pressable(row, icon.Name, () => Choose(icon, tile)).SceneObject;
    }

    /// <summary>The whole row can be tapped, so the button needs no click of its own.</summary>
    private SceneObject EndOf(LobbyIcon icon, SceneObject tile)
    {
        if (icon.ToDo.Length > 0)
            return Button(icon.ToDo, () => Choose(icon, tile), icon.IsDue ? Green : Blue, EndWidth, 112).SceneObject;
        if (icon.Waiting.Length > 0)
            return Button(icon.Waiting, () => Choose(icon, tile), Green, EndWidth, 112).SceneObject;
        return icon.Standing is { } standing
            ? Group(EndWidth, 100, Amount(standing, 78, EventName.At(48)).At(0, 0))
            : Icon("chevron", 56).SceneObject;
    }

    private static bool HasButton(LobbyIcon icon) => icon.ToDo.Length + icon.Waiting.Length > 0;

    private static SceneObject Amount((string Picture, string Amount) standing, float size, TextStyle style)
    {
        var amount = Hugging(Label("", style, 0), 170);
        amount.SetNonLocalizedText(standing.Amount);
        return Row(size * 0.15f, Icon(standing.Picture, size), amount);
    }

    private static SceneObject Clock(BindableProperty<TimeSpan> time)
    {
        var words = Hugging(Label("", Soft, 0), 220);
        var clock = Row(12, Icon("clockQuiet", 36), words);
        // Binds the event's own property rather than the value read in RowOf, so the words keep
        // counting while the list is open.
        words.SceneObject.Add(new TimerView(words, TimeFormatterKind.LegacyDurationFormatter)).BindTimer(time);
        return clock;
    }

    private void Choose(LobbyIcon icon, SceneObject tile)
    {
        // A locked icon keeps the list open and explains itself at the tapped tile. If its object
        // has been destroyed it can't do so, and the list closes as for other icons.
        if (icon is { IsLocked: true, SceneObject.IsDestroyed: false })
        {
            icon.TellWhenItOpens(Placing.RectOf(tile));
            return;
        }
        // Must be set before Close, because MoreIcons.Open waits for the closing and then reads
        // it.
        LeadsOn = icon.OpensWindow;
        // An open bubble also covers the lobby, and would delay the event.
        SignalBus.Get<CloseTooltipSignal>().Invoke();
        Close();
        // The event may have ended since the list was built, so the icon is checked again before
        // it gets the click.
        if (icon.Alive())
            icon.OnClick();
    }

    private sealed class SampleIcon : LobbyIcon
    {
        private readonly (string Picture, string Amount)?[] _amounts =
            [null, ("hammer", "x3"), ("waterDrop", "206"), ("medal2", 2.ToLocalizedPlace()), ("pig", "4/9")];

        private readonly int _place;

        public SampleIcon(string picture, string name, Look look, int place) : base(picture, name, look)
        {
            _place = place;
            Title.SetLocalization(name, name);
            // Times run from 9.3 hours for place 0 to 9.3 + 6 * 21 = 135.3 for place 6, so each
            // sample row has a clock.
            Initialize(new SampleData($"{name}", place, new() { Value = TimeSpan.FromHours(9.3 + place * 21) }));
        }

        public override bool IsDue => _place < 3;
        protected internal override string ToDo => _place == 0 ? "Free!" : _place > 4 ? "Join" : "";
        protected internal override string Waiting => _place is 1 or 2 or 4 ? "Play" : "";
        /// <summary>
        /// Places 5 and 6 lie beyond the array and get null, which means no standing.
        /// </summary>
        protected internal override (string Picture, string Amount)? Standing => _amounts.ElementAtOrDefault(_place);
    }

    private sealed record SampleData(string Id, int Priority, BindableProperty<TimeSpan> TimeLeft) : IIconData, ITimeData;
}
